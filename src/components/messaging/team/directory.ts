import { fieldsOf, type Loose } from '@/core/base/readers';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { firstStr, labelOf } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export interface Presence {
  label: string;
  tone: StatusTone;
  /** With a patient, in whichever way. */
  isEngaged?: boolean;
}

export interface StaffDirectoryEntry {
  id: string;
  name: string;
  email: string;
  role: string;
  facilityId?: string;
  facilityName?: string;
  /** How the colleague belongs to the person's network. */
  scope?: string;
  presence: Presence;
  /** What the two already work on together; a new chat carries it on. */
  shared: { sharedConsultationId?: string; sharedPrescriptionId?: string; sharedPatientId?: string };
}

export const OFFLINE: Presence = { label: 'Offline', tone: 'neutral' };
const ONLINE: Presence = { label: 'Online', tone: 'success' };
const OCCUPIED: Record<string, Presence> = {
  in_consultation: { label: 'In Consultation', tone: 'warning', isEngaged: true },
  in_call: { label: 'In Call', tone: 'warning', isEngaged: true },
  in_intake: { label: 'In Intake', tone: 'warning', isEngaged: true },
  busy: { label: 'Busy', tone: 'danger' },
};
const SCOPES = { central_pool: 'Central', shared_care: 'Shared Care' };

/** Nobody can be written to without an id, so such entries are left out. */
export const readDirectory = (answer: unknown): StaffDirectoryEntry[] =>
  recordsOf(answer)
    .map(readEntry)
    .filter(({ id }) => id);

function readEntry(entry: Loose): StaffDirectoryEntry {
  const { isOnline, status } = fieldsOf(entry.presence);
  return {
    id: wordOf(entry.userId),
    name: wordOf(entry.name),
    email: wordOf(entry.email),
    role: wordOf(entry.role),
    facilityId: firstStr(entry.facilityId),
    facilityName: firstStr(entry.facilityName),
    scope: entry.networkScope ? labelOf(SCOPES, entry.networkScope, 'Facility') : undefined,
    presence: isOnline ? labelOf(OCCUPIED, status, ONLINE) : OFFLINE,
    shared: {
      sharedConsultationId: firstStr(entry.sharedConsultationId),
      sharedPrescriptionId: firstStr(entry.sharedPrescriptionId),
      sharedPatientId: firstStr(entry.sharedPatientId),
    },
  };
}

/** Untrimmed, as the server gets it: a blank at either end is part of what is looked for. */
export const matchesAsTyped = ({ name, email, role }: StaffDirectoryEntry, search: string): boolean =>
  !search.trim() || [name, email, role].some((field) => field.toLowerCase().includes(search.toLowerCase()));
