/** Where a visit stands, in words for the patient. The patients' app reads its consultations by the same rules. */
import { fieldsOf, text } from '@/core/base/readers';

export const PHASE_LABEL = {
  intake: 'Finish your check-in',
  queued: 'Waiting for a doctor',
  doctor_ready: 'Your doctor is ready',
  live: 'Consultation in progress',
  done: 'Visit complete',
} as const;

export const PHYSICAL_STAGE_LABELS = {
  triage: 'Triage & Vital Signs',
  doctor_room: 'Doctor Consultation',
  in_lab: 'Sample Collection & Lab Testing',
  results_ready: 'Lab Results Ready for Doctor',
  recalled_to_room: 'Recalled to Room for Examination',
  completed: 'Encounter Complete',
} as const;

export type ConsultPhase = keyof typeof PHASE_LABEL;
export type PhysicalQueueStage = keyof typeof PHYSICAL_STAGE_LABELS;

/**
 * Shared by both views of a visit, whereas the words that FINISHED adds end only the patient's
 * phase. With no flags set, 'closed' gives 'done' in patientConsultPhase but 'triage' in
 * resolvePhysicalQueueStage.
 */
const OVER = ['completed', 'cancelled', 'canceled', 'no_show', 'expired'];
const FINISHED = [...OVER, 'unattended', 'closed', 'resolved', 'expired_holding'];
const LIVE = ['in_progress', 'active', 'ongoing'];
const TAKEN = ['accepted', 'confirmed', 'scheduled', 'assigned', 'claimed'];
const WAITING = ['intake_complete', 'waitlist', 'waiting', 'queued', 'awaiting_doctor', 'awaiting_payment'];

/**
 * A status that can't be read becomes an empty word, which is in none of the lists and so falls
 * through to the last case of either function.
 */
const wordOf = (status: unknown): string => text(status)?.toLowerCase() ?? '';

/** The state of the channel on which patient and doctor talk. */
export const clinicalChannelOf = (careChannels: unknown): string =>
  wordOf(fieldsOf(fieldsOf(careChannels).clinical).status);

export function patientConsultPhase(
  status: unknown,
  doctorId?: unknown,
  isIntakeDone?: unknown,
  options: { openConsultationStale?: unknown; careChannels?: unknown } = {},
): ConsultPhase {
  const word = wordOf(status);
  // Either sign ends the visit whatever its status says, so this is settled before the word is
  // looked at. The flag must be exactly true; a string such as 'true' doesn't count.
  const isShut = options.openConsultationStale === true || clinicalChannelOf(options.careChannels) === 'closed';
  if (isShut || FINISHED.includes(word)) return 'done';
  if (LIVE.includes(word)) return 'live';
  // A doctor turns even a waiting word into readiness: 'waiting' with a doctorId is
  // 'doctor_ready', without one 'queued'. A taken word without a doctor is 'queued' if the intake
  // is done, else 'intake'.
  if (doctorId && [...TAKEN, ...WAITING].includes(word)) return 'doctor_ready';
  return WAITING.includes(word) || isIntakeDone ? 'queued' : 'intake';
}

export const patientMayInteract = (phase: ConsultPhase): boolean => phase === 'doctor_ready' || phase === 'live';

export function resolvePhysicalQueueStage(status: unknown, hasResults = false, isRecalled = false): PhysicalQueueStage {
  const word = wordOf(status);
  // The order is the rule: an ended visit ignores both flags, a recall outranks results, and
  // either flag outranks the status word. An unknown word ends at 'triage'.
  if (OVER.includes(word)) return 'completed';
  if (isRecalled) return 'recalled_to_room';
  if (hasResults) return 'results_ready';
  if (['diagnostics', 'in_lab', 'lab_order_placed', 'testing'].includes(word)) return 'in_lab';
  return [...LIVE, 'in_consultation', 'doctor_room'].includes(word) ? 'doctor_room' : 'triage';
}
