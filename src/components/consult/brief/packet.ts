import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { countOf, recordsOf } from '@/core/rules/answers';
import { dots, firstStr, labelOf } from '@/core/rules/words';

import { distinctTextsOf } from '../distinctTextsOf';

/** The server's word on whether a patient is ready for the doctor. A section that it doesn't give is absent. */
export interface DoctorReadyPacket {
  isReady: boolean;
  isStale: boolean;
  /** Each as "section: reason". */
  blocking: string[];
  nonBlocking: string[];
  patient?: string;
  consent?: string;
  concern?: { complaint: string; isComplete: boolean; provenance: string };
  history?: { allergies: string; medications: string };
  observations?: { state: string; reason?: string };
  alerts: { count: number; hasCritical: boolean };
  revision: string;
  sourceRevision: string;
}

export function readPacket(packet: unknown): DoctorReadyPacket | null {
  if (!isRecord(packet)) return null;
  const reasons = recordsOf(packet.readinessReasons);
  const alerts = fieldsOf(packet.unresolvedAlerts);
  return {
    isReady: packet.ready === true,
    isStale: packet.stale === true,
    blocking: reasons.filter(({ blocking }) => blocking === true).map(wordsOf),
    nonBlocking: reasons.filter(({ blocking }) => blocking !== true).map(wordsOf),
    patient: section(packet.patientIdentity, ({ name, bloodType, relationship }) =>
      dots(firstStr(name) ?? 'Not established', firstStr(bloodType), firstStr(relationship)),
    ),
    consent: section(packet.consent, ({ status }) => firstStr(status) ?? 'unknown'),
    concern: section(packet.chiefConcern, ({ chiefComplaint, intakeCompleted, intakeProvenance }) => ({
      complaint: firstStr(chiefComplaint) ?? 'Not recorded',
      isComplete: intakeCompleted === true,
      provenance: firstStr(intakeProvenance) ?? 'human',
    })),
    history: section(packet.allergiesMedications, (history) => ({
      allergies: stateWith(history.allergiesState, history.allergies),
      medications: stateWith(history.medicationsState, history.medications),
    })),
    observations: section(packet.observations, ({ state, reason }) => ({
      state: stateWith(state),
      reason: firstStr(reason),
    })),
    alerts: { count: countOf(alerts.count), hasCritical: alerts.hasCritical === true },
    revision: firstStr(packet.packetRevision) ?? '—',
    sourceRevision: firstStr(packet.sourceRevision) ?? '—',
  };
}

const section = <Read>(fields: unknown, read: (fields: Loose) => Read) => (isRecord(fields) ? read(fields) : undefined);

const wordsOf = (reason: Loose) => [firstStr(reason.section), firstStr(reason.reason)].filter(Boolean).join(': ');

const STATES = {
  present: 'Present',
  not_obtained: 'Not Obtained',
  not_applicable: 'Not Applicable',
  temporarily_unavailable: 'Temporarily Unavailable',
};

function stateWith(state: unknown, entries?: unknown): string {
  const code = firstStr(state) ?? 'not_obtained';
  return [labelOf(STATES, code, code), distinctTextsOf(entries).join(', ')].filter(Boolean).join(' — ');
}
