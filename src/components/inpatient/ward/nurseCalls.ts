import { nurseCallApi } from '@/core/api/endpoints/nurseCalls';
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { mapNurseCallStatus } from '@/core/rules/nurseCalls';
import { dots, firstStr } from '@/core/rules/words';

import { recordsOf } from '../read';

export type NurseCall = ReturnType<typeof readNurseCall>;

export const loadNurseCalls = async (facilityId: string): Promise<NurseCall[]> =>
  recordsOf(await nurseCallApi.staffList(facilityId)).map(readNurseCall);

function readNurseCall(call: Loose) {
  const { patientName, wardId, bedId } = fieldsOf(call.admission);
  return {
    id: firstStr(call.nurseCallId) ?? '',
    status: mapNurseCallStatus(call.status),
    patientName: text(patientName) ?? 'Inpatient',
    line: dots(
      text(call.reason),
      text(call.urgency),
      `Ward ${firstStr(wardId) ?? '—'}`,
      `Bed ${firstStr(bedId) ?? '—'}`,
    ),
  };
}
