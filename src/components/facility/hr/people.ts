import { hrAdminApi } from '@/core/api/endpoints/backOffice';
import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { figureOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { personName } from '@/core/rules/names';
import { dots, titleCase } from '@/core/rules/words';

export const ROSTER_LIMIT = 100;

export type Person = ReturnType<typeof readPerson>;

function readPerson(person: Loose, place: number) {
  const profile = fieldsOf(person.profile);
  const names = personName(wordOf(person.firstName, profile.firstName), wordOf(person.lastName, profile.lastName));
  return {
    id: wordOf(person.userId, person.id, person.email, place),
    name: wordOf(names, person.fullName, person.name, person.email, 'Unnamed account'),
    email: wordOf(person.email),
    role: wordOf(person.role),
    status: wordOf(person.status),
    title: wordOf(person.title),
    department: wordOf(person.department),
    lacksMfa: person.mfaEnabled === false,
    lastLogin: timeOf(person.lastLogin),
  };
}

export const loadSiteStaff = async (facilityId: string): Promise<Person[]> =>
  rowsOf(await facilityAdminApi.staff(facilityId), readPerson).filter(({ role }) => role.toLowerCase() !== 'patient');

export const loadRoster = async (): Promise<Person[]> =>
  rowsOf(await hrAdminApi.staff({ limit: ROSTER_LIMIT }), readPerson);

export async function loadPresence() {
  const { present, leave } = fieldsOf(await hrAdminApi.metrics());
  return { present: figureOf(present), leave: figureOf(leave) };
}

/** Active accounts by role, the largest group first. */
export const loadRoleCounts = async () =>
  Object.entries(fieldsOf(await hrAdminApi.roleSummary()))
    .flatMap(([role, count]) => (typeof count === 'number' ? { role, count } : []))
    .sort((one, other) => other.count - one.count);

export const loadAuditLog = async () =>
  rowsOf(await hrAdminApi.activityLog({ limit: 50 }), (entry, place) => ({
    id: wordOf(entry.logId, entry.id, place),
    action: titleCase(entry.action) || 'Recorded action',
    userId: wordOf(entry.userId),
    at: timeOf(entry.timestamp),
    subject: titleCase(entry.entityType) && dots(titleCase(entry.entityType), wordOf(entry.entityId)),
  }));
