import { rxChannelingApi } from '@/core/api/endpoints/prescriptionChannelling';
import { fieldsOf, present } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

/** Pulls a walk-in patient's prescription into the site's queue, and gives its id where the server names it. */
export async function claimByCode(code: string, facilityId: string): Promise<string | undefined> {
  const answer = fieldsOf(await rxChannelingApi.claimPrescriptionByCode(code, facilityId));
  const claimed = fieldsOf(present(answer.prescription, answer.data, answer));
  return firstStr(claimed.prescriptionId, claimed.id);
}
