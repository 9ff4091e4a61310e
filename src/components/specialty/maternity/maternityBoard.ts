import { maternityApi, postnatalApi } from '@/core/api/endpoints/maternity';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf } from '@/core/rules/answers';
import { dots, firstStr, titleCase } from '@/core/rules/words';

import { type PregnancyRecord, readPregnancy, womanOf } from './pregnancy';

export interface BoardLabourRow {
  id: string;
  name: string;
  status: string;
  minutesInStage?: number;
  onsetAt?: number;
  openAlerts: number;
}

export interface MaternityBoard {
  pregnancies: PregnancyRecord[];
  labours: BoardLabourRow[];
}

export async function loadMaternityBoard(facilityId: string): Promise<MaternityBoard> {
  const { pregnancies, labours } = fieldsOf(await maternityApi.board(facilityId));
  return { pregnancies: rowsOf(pregnancies, readPregnancy), labours: rowsOf(labours, readLabour) };
}

const readLabour = (labour: Loose, place: number): BoardLabourRow => ({
  id: `labour-${firstStr(labour.labourId, labour.episodeId) ?? place}`,
  name: womanOf(labour),
  status: firstStr(labour.status) ?? 'labour',
  minutesInStage: figureOf(labour.minutesInStage),
  onsetAt: timeOf(labour.onsetAt),
  openAlerts: figureOf(labour.openAlerts) ?? 0,
});

export type AncFilter = 'active' | 'all';

export const loadPregnancies = async (facilityId: string, filter: AncFilter) =>
  rowsOf(
    await maternityApi.pregnancies(facilityId, filter === 'active' ? { status: filter } : undefined),
    readPregnancy,
  );

export interface PostnatalOverdueContact {
  id: string;
  name: string;
  timing: string;
  scheduledAt?: number;
}

export const loadOverdueContacts = async (facilityId: string) =>
  rowsOf(await postnatalApi.overdue(facilityId), readOverdueContact);

function readOverdueContact(contact: Loose, place: number): PostnatalOverdueContact {
  const stream = titleCase(contact.stream);
  const timing = firstStr(contact.timingLabel) ?? `Contact ${firstStr(contact.contactNumber) ?? '?'}`;
  return {
    // Not by episode: mother and baby are both overdue under the same one.
    id: firstStr(contact.contactId) ?? `contact-${place}`,
    name: womanOf(contact),
    timing: dots(timing, stream && `${stream} stream`),
    scheduledAt: timeOf(contact.scheduledAt),
  };
}
