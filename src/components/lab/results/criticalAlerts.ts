import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf } from '@/core/base/readers';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { readLabOrders } from '@/core/rules/lab/labOrder';
import { formatDoctorName, personName } from '@/core/rules/names';
import { firstStr } from '@/core/rules/words';
import type { Choice } from '@/ui/fields/Choices';

export interface LoggedAlert {
  /** Of what; absent where the server doesn't say. */
  resultId?: string;
  testName: string;
  value: string;
  finding: string;
  isAcknowledged: boolean;
  readBack?: string;
}

export const loadDoctors = async (labId: string): Promise<Choice<string>[]> =>
  recordsOf(await laboratoryApi.getStaff(labId)).flatMap(({ role, userId, email, profile }) => {
    const value = firstStr(userId);
    const { firstName, lastName } = fieldsOf(profile);
    const name = firstStr(personName(firstName, lastName), email, value);
    return role === 'doctor' && value ? [{ value, label: formatDoctorName(name, value) }] : [];
  });

/** After a lost answer only the list tells what a result goes by. Under the order's id nobody would find its alert. */
export async function loadResultId(labId: string, orderId: string): Promise<string> {
  const { resultId } = readLabOrders(await laboratoryApi.getOrders(labId)).find(({ id }) => id === orderId) ?? {};
  if (!resultId)
    throw new Error('The result is not listed yet, so nothing was logged. Call the doctor, then try again.');
  return resultId;
}

export const loadCriticalAlerts = async (labId: string): Promise<LoggedAlert[]> =>
  recordsOf(await laboratoryApi.getCriticalAlerts(labId)).map(
    ({ resultId, testName, value, unit, acknowledgedAt, acknowledgement }) => ({
      resultId: firstStr(resultId),
      testName: wordOf(testName),
      value: wordOf(value),
      finding: `${firstStr(testName) ?? 'Test'}: ${wordOf(value)} ${wordOf(unit)}`.trim(),
      isAcknowledged: Boolean(acknowledgedAt),
      readBack: firstStr(acknowledgement),
    }),
  );
