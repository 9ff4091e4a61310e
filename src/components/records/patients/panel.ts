import { consultationsApi } from '@/core/api/endpoints/consultations';
import { text } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';
import { firstStr } from '@/core/rules/words';

export interface PanelRow {
  /** The patient's. */
  id: string;
  patientName: string;
  consultationId: string;
  status: string;
}

/** Each of the doctor's patients once, by the first of their consultations that the server lists. */
export async function loadPanel(): Promise<{ panel: PanelRow[] }> {
  const answer = (await consultationsApi.doctorQueue()) ?? [];
  if (!Array.isArray(answer)) throw new Error('Could not load patients');
  const panel = new Map<string, PanelRow>();
  for (const consult of recordsOf(answer)) {
    const id = firstStr(consult.patientId);
    if (!id || panel.has(id)) continue;
    const fullName = personName(consult.patientFirstName, consult.patientLastName);
    panel.set(id, {
      id,
      patientName: text(consult.patientName, fullName) ?? 'Patient',
      consultationId: firstStr(consult.consultationId, consult.id) ?? '',
      status: firstStr(consult.status) ?? '',
    });
  }
  return { panel: [...panel.values()] };
}
