/** For the home screen of the patients' app: whether an answer has the form that it draws, and what is due. */
import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';

import { lenientNumber } from '../numbers';
import { readMoment } from '../time';

type Check = (value: unknown) => boolean;

const isFilled: Check = (value) => text(value) !== undefined;
const isText: Check = (value) => typeof value === 'string';
const isBoolean: Check = (value) => typeof value === 'boolean';
/**
 * Zero passes, as for the person at the head of the queue; negative numbers, NaN and numbers sent
 * as text don't.
 */
const isCount: Check = (value) => typeof value === 'number' && Number.isFinite(value) && value >= 0;
const isDateText: Check = (value) => typeof value === 'string' && millisOf(value) !== undefined;

const optional =
  (check: Check): Check =>
  (value) =>
    value === undefined || value === null || check(value);
/**
 * Words are compared exactly, without trimming or a change of case.
 */
const oneOf =
  (...words: string[]): Check =>
  (value) =>
    words.some((word) => word === value);
/**
 * Only the named fields are checked, and extra ones are let through. A missing field reaches its
 * check as undefined, so it passes only where the check is optional.
 */
const shaped =
  (fields: Record<string, Check>) =>
  (value: unknown): value is Loose =>
    isRecord(value) && Object.entries(fields).every(([name, check]) => check(value[name]));
/**
 * One bad entry rejects the whole list; an empty list passes.
 */
const allOf =
  (check: Check) =>
  (value: unknown): value is Loose[] =>
    Array.isArray(value) && value.every(check);

/**
 * Part of the accepted payment words below, and also the test for what is owed. 'pending' and
 * 'failed' are therefore valid answers that don't count as unpaid.
 */
const OWED = ['awaiting_payment', 'unpaid', 'partially_paid', 'outstanding', 'payment_due'];

const isPatientHomeAppointment = shaped({
  appointmentId: isFilled,
  date: isDateText,
  startTime: isFilled,
  doctorName: optional(isText),
  reason: optional(isText),
});

const isPatientHomeRpmEnrollment = shaped({ enrollmentId: isFilled, programName: optional(isText) });

const isPatientHomeDelivery = shaped({
  deliveryId: isFilled,
  status: isFilled,
  pharmacyName: optional(isText),
  deliveryOtp: optional(isText),
  agentName: optional(isText),
});

const isPatientHomeConsultation = shaped({
  consultationId: isFilled,
  paymentStatus: oneOf(...OWED, 'pending', 'processing', 'completed', 'failed', 'refunded', 'paid', 'waived'),
  doctorId: optional(isText),
  intakeCompleted: optional(isBoolean),
  hxIntakeComplete: optional(isBoolean),
  handoffSummary: optional(isRecord),
});

const isPrescription = shaped({
  prescriptionId: isFilled,
  status: oneOf('active', 'dispensed', 'partially_dispensed', 'expired', 'cancelled', 'completed'),
  patientChoosePharmacy: isBoolean,
  consultationId: optional(isFilled),
});

/**
 * The end date matters only while a prescription is active, because isPatientHomeRefillDue then
 * compares it with the present.
 */
const isPatientHomePrescription = (value: unknown): value is Loose =>
  isPrescription(value) && (value.status !== 'active' || millisOf(value.validUntil) !== undefined);

/**
 * consultationId is left out because its rule depends on assigned, which a check of single fields
 * can't see; isPatientHomeQueueStatus adds it.
 */
const isPlaceInQueue = shaped({
  queueId: isFilled,
  triageBand: oneOf('emergency', 'urgent', 'routine'),
  position: isCount,
  peopleAhead: isCount,
  estimatedWaitMinutes: isCount,
  assigned: isBoolean,
  sla: shaped({ state: oneOf('on_track', 'at_risk', 'breached'), targetMinutes: isCount, elapsedMinutes: isCount }),
  reassurance: isFilled,
});

export const isPatientHomeAppointmentList = allOf(isPatientHomeAppointment);
export const isPatientHomeRpmEnrollmentList = allOf(isPatientHomeRpmEnrollment);
export const isPatientHomeDeliveryList = allOf(isPatientHomeDelivery);
export const isPatientHomeConsultationList = allOf(isPatientHomeConsultation);
export const isPatientHomePrescriptionList = allOf(isPatientHomePrescription);

export function isPatientHomeQueueStatus(value: unknown): value is Loose {
  const { inQueue, assigned, consultationId } = fieldsOf(value);
  // Outside the queue nothing more is asked of the answer. A missing inQueue is neither true nor
  // false and fails.
  if (inQueue !== true) return inQueue === false;
  // Null means that there is no consultation yet, which can't be so once somebody is assigned.
  return isPlaceInQueue(value) && (isFilled(consultationId) || (consultationId === null && !assigned));
}

export function isPatientHomeUnpaidConsultation(value: unknown): boolean {
  if (!isPatientHomeConsultation(value) || !oneOf(...OWED)(value.paymentStatus)) return false;
  if (['cancelled', 'canceled'].includes(text(value.status)?.trim().toLowerCase() ?? '')) return false;
  const price = lenientNumber(present(value.servicePrice, value.fee, value.totalServiceCost, value.amount));
  // A balance from the server goes before the sum worked out here. An unreadable paidAmount counts
  // as 0, so the full price stays owed: 5000 with nothing paid gives 5000. An unreadable price
  // makes the balance unreadable too.
  const balance = lenientNumber(value.remainingBalanceNgn ?? price - (lenientNumber(value.paidAmount) || 0));
  // A balance that can't be read settles nothing.
  return !Number.isFinite(balance) || balance > 0;
}

export function isPatientHomeRefillDue(value: unknown, now = Date.now()): boolean {
  if (!isPatientHomePrescription(value)) return false;
  if (value.status === 'dispensed' || value.status === 'completed') return true;
  // The end is inclusive: a prescription valid until 5000 is due at 5000. Infinity means that one
  // without a time is never due on this ground.
  return value.status === 'active' && (millisOf(value.validUntil) ?? Infinity) <= now;
}

/**
 * Hands the value back unchanged, so a read can be wrapped in it and fail at once instead of
 * passing on what can't be drawn. The error names the read, not its content.
 */
export function requirePatientHomeData<Value>(name: string, value: Value, check: Check): Value {
  if (!check(value)) throw new Error(`Invalid Patient Home ${name} response`);
  return value;
}

function millisOf(value: unknown): number | undefined {
  const { seconds, _seconds } = fieldsOf(value);
  // Looks for a number rather than a truthy value, so 0 seconds is still a time. Whatever has
  // neither field goes to readMoment.
  const since = [seconds, _seconds].find((one) => typeof one === 'number');
  if (since !== undefined) return since * 1000;
  return readMoment(value)?.getTime();
}
