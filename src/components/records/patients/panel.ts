import { consultationsApi } from '@/core/api/endpoints/consultations';
import { text } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';
import { formatDate } from '@/core/rules/time';
import { dots, firstStr, inWords } from '@/core/rules/words';

export interface PanelRow {
  /** The patient's. */
  id: string;
  patientName: string;
  consultationId: string;
  /** How it stands, when it was and what for: two patients may have one name. */
  visit: string;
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
      visit: dots(
        inWords(firstStr(consult.status) ?? ''),
        formatDate(consult.createdAt),
        firstStr(consult.chiefComplaint),
      ),
    });
  }
  return { panel: [...panel.values()] };
}
