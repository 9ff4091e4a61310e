import { attentionFlagsApi } from '@/core/api/endpoints/wardOrders';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { attentionFlagListKey } from '@/core/rules/ward/attentionFlags';
import { belongsToAdmission, type AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import { titleCase } from '@/core/rules/words';

export type AttentionFlag = NonNullable<ReturnType<typeof readFlag>>;

export const loadFlags = async (admission: AdmissionIds): Promise<AttentionFlag[]> =>
  listOf(await attentionFlagsApi.list(admission.admissionId)).flatMap((flag) => readFlag(flag, admission) ?? []);

/** None unless it is a flag of this admission. */
export function readFlag(answer: unknown, admission: AdmissionIds) {
  const flag = fieldsOf(answer);
  const id = attentionFlagListKey(flag);
  if (!id || !belongsToAdmission(flag, admission)) return undefined;
  return {
    id,
    reason: text(flag.reason),
    priority: text(flag.priority),
    status: text(flag.status),
    at: timeOf(flag.createdAt),
    authorRole: titleCase(flag.createdByRole),
    resolvedAt: timeOf(flag.resolvedAt),
  };
}
