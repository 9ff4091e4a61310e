/** For the patients' app: which consultation a patient should continue, wait for, join or follow up. */
import { fieldsOf, isRecord, listOf, present, text, type Loose } from '@/core/base/readers';

import { recordsOf } from '../answers';
import { clinicalChannelOf, patientConsultPhase, type ConsultPhase } from './consultPhase';
import { readMoment } from '../time';
import { firstStr } from '../words';

const HOUR = 3_600_000;

export const NEXT_STEP_DONE_WINDOW_MS = 7 * 24 * HOUR;
/**
 * Measured from getConsultBaselineMillis, and it limits even a visit with an open room.
 */
export const STALE_CONSULT_AGE_MS = 12 * HOUR;
/**
 * With the limit after it, a visit booked for 12:00 can be joined from 11:30 to 14:00, both ends
 * included.
 */
export const ACTIVE_JOIN_WINDOW_BEFORE_MS = HOUR / 2;
export const ACTIVE_JOIN_WINDOW_AFTER_MS = 2 * HOUR;
export const RECENT_CLAIM_WINDOW_MS = 2 * HOUR;

const ENGAGED_IN_QUEUE = ['assigned', 'in_consultation', 'called', 'ready', 'in_progress', 'active'];

const card = (title: string, body: string, cta: string, tone: string, address: string) => ({
  title,
  body,
  cta,
  tone,
  // The address must end where the id belongs, after '=' or '/'. Encoding keeps an id that holds
  // '/' or '&' in one piece.
  href: (consultationId: string) => address + encodeURIComponent(consultationId),
});

/**
 * The satisfies clause makes the build fail if a phase is added without a card, while each entry
 * keeps its own type.
 */
export const NEXT_STEP_COPY = {
  intake: card(
    'Finish your check-in',
    'A few more questions and your case goes to a doctor.',
    'Continue check-in',
    'amber',
    '/intake?consultationId=',
  ),
  queued: card(
    "You're in the queue",
    'A doctor will accept your consultation shortly. Keep the app open.',
    'See my place in line',
    'info',
    '/queue?consultationId=',
  ),
  doctor_ready: card(
    'Your doctor is ready',
    'They will start the chat or call — open the consultation now.',
    'Open consultation',
    'success',
    '/consultations/',
  ),
  live: card('Consultation in progress', 'Your doctor is with you now.', 'Rejoin', 'success', '/consultations/'),
  done: card(
    'Your next steps are ready',
    'Prescriptions, tests or a follow-up from your last visit.',
    "See what's next",
    'violet',
    '/next-steps/',
  ),
} satisfies Record<ConsultPhase, unknown>;

/**
 * Here href is a plain string, not a function as on the cards, since there is no consultation to
 * point to.
 */
export const NEXT_STEP_FALLBACK = {
  title: 'Talk to a doctor now',
  body: "Tell our AI what's wrong — a doctor sees it in minutes.",
  href: '/intake',
};

/** 0 stands for no time. */
export const nextStepMillis = (value: unknown): number => readMoment(value)?.getTime() ?? 0;

const timesOf = (consult: unknown, ...names: string[]) => names.map((name) => nextStepMillis(fieldsOf(consult)[name]));

/**
 * The first time present in this order counts, not the latest. A visit started 13 hours ago is
 * stale even if it was updated a minute ago. Zeros are skipped, and 0 comes back when no time can
 * be read.
 */
export const getConsultBaselineMillis = (consult: unknown): number =>
  timesOf(consult, 'startedAt', 'claimedAt', 'scheduledAt', 'assignedAt', 'createdAt', 'updatedAt').find(Boolean) ?? 0;

const wordOf = (value: unknown): string => text(value)?.trim().toLowerCase() ?? '';

/**
 * The consultation is passed as the options too, so its own openConsultationStale and careChannels
 * can end it.
 */
const phaseOf = (consult: Loose): ConsultPhase =>
  patientConsultPhase(
    wordOf(consult.status),
    consult.doctorId,
    consult.intakeCompleted || consult.hxIntakeComplete,
    consult,
  );

/** Whether there is anybody or anything to meet there now. A status alone outlives a doctor who has left. */
export function isJoinableConsultForPatient(consultation: unknown, queueStatus?: unknown, now = Date.now()): boolean {
  const consult = fieldsOf(consultation);
  const id = firstStr(consult.consultationId, consult.id)?.trim();
  const phase = phaseOf(consult);
  const channel = clinicalChannelOf(consult.careChannels).trim();
  const baseline = getConsultBaselineMillis(consult);
  if (!id || channel === 'closed' || phase === 'done') return false;
  // Without any time nothing shows that the visit is recent, so it can't be joined. A baseline in
  // the future gives a negative age and passes; the booking window below deals with that.
  if (baseline <= 0 || now - baseline > STALE_CONSULT_AGE_MS) return false;

  const mode = wordOf(consult.mode);
  // Mode 'scheduled' makes a booking only once a doctor is ready, while the two status words do so
  // even without a doctor.
  const isBooked =
    ['scheduled', 'confirmed'].includes(wordOf(consult.status)) || (mode === 'scheduled' && phase === 'doctor_ready');
  const isExpected = channel === 'open' || isCalledFromQueue(fieldsOf(queueStatus), id);
  // This goes before the booking window, so a visit booked three hours ago stays open if the
  // doctor has written in its chat.
  if (isUnderWay(consult)) return true;
  if (!isBooked) {
    if (phase === 'live') return Boolean(consult.doctorId) || isExpected;
    // Check-in and queue need nobody at the other end, so they pass. A ready doctor needs a sign
    // of presence: an open channel, a call from the queue, or a claim at most two hours old.
    return phase !== 'doctor_ready' || isExpected || wasEngagedLately(consult, now);
  }
  const scheduled = nextStepMillis(consult.scheduledAt);
  // Once a booking has a time, the window alone decides; neither a call from the queue nor a
  // recent claim widens it.
  if (scheduled > 0) {
    return now >= scheduled - ACTIVE_JOIN_WINDOW_BEFORE_MS && now <= scheduled + ACTIVE_JOIN_WINDOW_AFTER_MS;
  }
  // A booking without a readable time is judged like an unbooked visit, except that 'instant' as
  // its mode or type is enough. Mode 'scheduled' overrules an instant type.
  const isInstant = mode !== 'scheduled' && [mode, wordOf(consult.type)].includes('instant');
  return isExpected || isInstant || wasEngagedLately(consult, now);
}

/**
 * The queue's word counts only for the consultation it names. Without the comparison of ids, being
 * called for one visit would open another.
 */
const isCalledFromQueue = ({ inQueue, consultationId, assigned, status }: Loose, id: string): boolean =>
  inQueue === true &&
  firstStr(consultationId)?.trim() === id &&
  (assigned === true || ENGAGED_IN_QUEUE.includes(wordOf(status)));

/** A room is open, or a clinician has written. */
const isUnderWay = ({ hasActiveRoom, videoRoomId, chatHistory }: Loose): boolean =>
  hasActiveRoom === true ||
  !!text(videoRoomId) ||
  listOf(chatHistory).some((message) => !['', 'patient'].includes(wordOf(fieldsOf(message).senderRole)));

function wasEngagedLately(consult: Loose, now: number): boolean {
  // The first time present in this order decides. One in the future doesn't count as engagement,
  // and one exactly two hours old still does. The result is undefined when none can be read.
  const at = timesOf(consult, 'startedAt', 'claimedAt', 'assignedAt', 'lastDoctorInteractionAt').find(Boolean);
  return at !== undefined && at <= now && now - at <= RECENT_CLAIM_WINDOW_MS;
}

/** The latest that can be joined; else the latest finished one, for a week, if it left the patient something to do. */
export function pickNextStepConsult(
  consults: unknown,
  now = Date.now(),
  queueStatus?: unknown,
): { consult: Loose; phase: ConsultPhase } | null {
  // Sorting uses the latest of these times, unlike the baseline for joining, so a recent update
  // moves a visit forward. Visits without a time have 0 and come last.
  const latestFirst = recordsOf(consults)
    .map((consult) => ({
      consult,
      phase: phaseOf(consult),
      at: Math.max(0, ...timesOf(consult, 'startedAt', 'claimedAt', 'scheduledAt', 'updatedAt', 'createdAt')),
    }))
    .sort((one, other) => other.at - one.at);
  // Two separate searches let an older joinable visit win over a newer finished one. The stale
  // flag has to be ruled out by name in the second, because it also gives the phase 'done' to a
  // visit that merely went stale.
  const next =
    latestFirst.find(({ consult }) => isJoinableConsultForPatient(consult, queueStatus, now)) ??
    latestFirst.find(
      ({ consult, phase, at }) =>
        phase === 'done' &&
        consult.openConsultationStale !== true &&
        consult.handoffSummary &&
        at > 0 &&
        now - at < NEXT_STEP_DONE_WINDOW_MS,
    );
  return next ? { consult: next.consult, phase: next.phase } : null;
}

export function resolveConsultationReferral(
  consultation: unknown,
  referrals: unknown,
  consultationId?: string | null,
): { referralId?: string; referral?: Loose } {
  const consult = fieldsOf(consultation);
  const referralId = text(present(consult.referralId, fieldsOf(consult.handoffSummary).referralId))?.trim();
  // A referral carried by the consultation itself is taken as it is, and the list isn't searched.
  if (isRecord(consult.referral)) return { referralId, referral: consult.referral };
  const id = text(consultationId)?.trim();
  // The checks for a filled id come first because undefined equals undefined: without them, a
  // referral lacking an id would match a consultation lacking one. Either kind of match will do,
  // and the first in the list wins.
  const referral = recordsOf(referrals).find(
    (one) => (referralId && present(one.referralId, one.id) === referralId) || (id && one.consultationId === id),
  );
  return { referralId, referral };
}
