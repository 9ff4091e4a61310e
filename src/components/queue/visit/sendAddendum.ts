import { consultationsApi } from '@/core/api/endpoints/consultations';
import { asyncStorageCache } from '@/core/data/readCache';

import { patientSummaryKey } from './patientSummaryKey';

/** Adds to a consultation's record. The summary that the device keeps of it lacks the addendum, and is dropped. */
export async function sendAddendum(consultationId: string, content: string): Promise<unknown> {
  const answer = await consultationsApi.addAddendum(consultationId, { content });
  await asyncStorageCache.remove(patientSummaryKey(consultationId)).catch(() => {});
  return answer;
}
