import { itemsOf, knownOf } from '@/components/queue/brief/clinicalText';
import { fieldsOf, given, text, type Loose } from '@/core/base/readers';
import { recordsOf, rowsOf, timeOf } from '@/core/rules/answers';
import { dots, firstStr, titleCase, toDisplayText } from '@/core/rules/words';

import { latestFirst, readResidentVitals } from '../vitals/reading';

export type CareHomeResident = ReturnType<typeof readResident>;
export type CareHomeCarePlanTask = ReturnType<typeof readResidentTask>;

export interface ResidentIds {
  careHomeId: string;
  residentId: string;
}

/** What each tab of the chart is given. */
export interface ResidentTabProps {
  ids: ResidentIds;
  resident: CareHomeResident;
  reload: () => Promise<void>;
}

export function readResident(answer: unknown) {
  const resident = fieldsOf(answer);
  return {
    name: text(resident.name, resident.fullName),
    place: dots(firstStr(resident.room), firstStr(resident.bed)),
    allergies: knownOf(itemsOf(resident.allergies)).join(', '),
    codeStatus: text(resident.codeStatus),
    vitals: latestFirst(rowsOf(resident.vitals, readResidentVitals)),
    tasks: rowsOf(resident.carePlans, readResidentTask),
    medications: rowsOf(resident.medications, readMedication),
    incidents: rowsOf(resident.incidents, readIncident),
    addendums: recordsOf(resident.addendums),
  };
}

export const readResidentTask = (task: Loose) => ({
  id: firstStr(task.taskId, task.id),
  title: firstStr(task.title),
  description: firstStr(task.description),
  when: dots(titleCase(task.category), firstStr(task.scheduledTime, task.dueAt)),
  status: text(task.status)?.toLowerCase() ?? 'pending',
});

const readMedication = (entry: Loose) => ({
  name: text(entry.drugName, entry.name) ?? 'Medication',
  order: dots(firstStr(entry.dosage), text(entry.route), text(entry.frequency), text(entry.scheduledTime)),
  status: text(entry.status)?.toLowerCase() ?? 'scheduled',
});

const readIncident = (incident: Loose) => ({
  title: firstStr(incident.type, incident.title) ?? 'Incident',
  at: timeOf(incident.createdAt),
  text: toDisplayText(given(incident.description, incident.notes, incident.summary) ?? incident),
});
