/*
 * Fetches a facility's nurse calls and shapes each into the row that the worklist shows.
 */
import { nurseCallApi } from '@/core/api/endpoints/nurseCalls';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { rowsOf } from '@/core/rules/answers';
import { triageBandOf } from '@/core/rules/queue/triageBand';
import { mapNurseCallStatus } from '@/core/rules/ward/nurseCalls';
import { dots, firstStr } from '@/core/rules/words';

export type NurseCall = ReturnType<typeof readNurseCall>;

export const loadNurseCalls = async (facilityId: string): Promise<NurseCall[]> =>
  rowsOf(await nurseCallApi.staffList(facilityId), readNurseCall);

/**
 * Patient, ward and bed come from the nested admission, with a neutral name or a dash where they
 * lack. A missing id becomes an empty string, not a dropped row, so the call is still seen. Any
 * urgency outside the routine band counts as urgent.
 */
function readNurseCall(call: Loose) {
  const { patientName, wardId, bedId } = fieldsOf(call.admission);
  return {
    id: firstStr(call.nurseCallId) ?? '',
    status: mapNurseCallStatus(call.status),
    patientName: text(patientName) ?? 'Inpatient',
    isUrgent: triageBandOf(call.urgency) !== 'routine',
    line: dots(
      text(call.reason),
      text(call.urgency),
      `Ward ${firstStr(wardId) ?? '—'}`,
      `Bed ${firstStr(bedId) ?? '—'}`,
    ),
  };
}
