import { fieldsOf, isRecord, listOf, text } from '@/core/base/readers';
import { recordsOf, rowsOf, wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';

export const EMERGENCY_STATUS_LABELS = {
  alerted: 'Alerted — not yet acknowledged',
  acknowledged: 'Acknowledged',
  ed_episode_started: 'ED episode started',
  transfer_requested: 'Transfer requested',
  resolved: 'Closed',
};

export const EMERGENCY_TRANSPORT_MODES = [
  { value: 'private_vehicle', label: 'Family / private car' },
  { value: 'commercial_vehicle', label: 'Taxi / ride-hailing / bus' },
  { value: 'other', label: 'Facility vehicle' },
  { value: 'ambulance_private', label: 'Ambulance (if available)' },
];

export const EMERGENCY_OUTCOMES = [
  { value: 'arrived_at_facility', label: 'Arrived at a facility' },
  { value: 'referred_to_ed', label: 'Referred to an ED' },
  { value: 'reached_patient_safe', label: 'Safe, care arranged' },
  { value: 'unreachable', label: 'Could not reach' },
  { value: 'other', label: 'Other' },
];

export type IntakeEmergency = ReturnType<typeof readEmergency>;

/** Whatever is missing from the record, the rest of it must still reach who stands beside the patient. */
export function readEmergency(answer: unknown) {
  const record = fieldsOf(answer);
  const context = fieldsOf(record.context);
  const firstAid = fieldsOf(record.firstAid);
  const resolution = fieldsOf(record.resolution);
  return {
    status: text(record.status) ?? '',
    isOpen: record.status !== 'resolved',
    isSiteBound: !!firstStr(record.facilityId),
    patientName: text(record.patientName) ?? 'Patient',
    patientPhone: firstStr(record.patientPhone),
    consultationId: firstStr(record.consultationId),
    isAtHome: context.kind === 'home',
    isEdCapable: context.edCapable === true,
    headline: text(fieldsOf(firstAid.primaryGuidance).label),
    guidanceVersion: firstStr(firstAid.version),
    steps: recordsOf(firstAid.combinedStaff).map((step) => readStep(step, record.checklistProgress)),
    doNot: listOf(firstAid.combinedDoNot).flatMap((line) => text(line) ?? []),
    doctorsAlerted: listOf(fieldsOf(record.notified).doctorIds).length,
    takenBy: isRecord(record.acknowledgedBy) ? readTaker(record.acknowledgedBy) : undefined,
    noDoctorAvailable: record.noDoctorAvailable === true,
    /** Somebody without an account, who can be reached only by what they have left. */
    anonymous: record.anonymous === true ? readCaller(record.followUpDetails, record.nearbyFacilities) : undefined,
    hasEpisode: !!firstStr(record.episodeId),
    hasTransfer: !!firstStr(record.transferId),
    outcome: text(resolution.outcome),
    closingNote: text(resolution.note),
  };
}

function readStep(answer: unknown, progress: unknown) {
  const step = fieldsOf(answer);
  const id = wordOf(step.id);
  const standingOrder = text(step.standingOrderNote) ?? 'Per facility standing order / clinician-authorised only';
  return {
    id,
    text: text(step.step) ?? '',
    drugNote: step.isDrug === true ? standingOrder : undefined,
    isDone: fieldsOf(fieldsOf(progress)[id]).done === true,
  };
}

function readTaker(answer: unknown) {
  const { name, role, facilityName, note } = fieldsOf(answer);
  return { name: text(name, role) ?? 'staff', facilityName: text(facilityName), note: text(note) };
}

function readCaller(details: unknown, nearby: unknown) {
  const { name, phone, locationNote, canTravel, hasCompanion } = fieldsOf(details);
  return {
    name: text(name) ?? 'them',
    phone: firstStr(phone),
    locationNote: text(locationNote),
    isStranded: canTravel === false && hasCompanion !== true,
    sitesAlerted: rowsOf(nearby, readSite),
  };
}

export type EmergencyTransferOption = ReturnType<typeof readSite>;

export function readSite(answer: unknown) {
  const site = fieldsOf(answer);
  const km = firstStr(site.distanceKm);
  return { facilityId: wordOf(site.facilityId), name: text(site.name), distance: km && `${km} km` };
}
