/*
 * Checks the patients' home screen in three steps: whether answers have the form it can draw,
 * which consultations are unpaid and which refills are due, and how several reads become one
 * statement. Times are small numbers of milliseconds with the current time passed in, so no test
 * depends on the clock. Each case starts from a good value and changes the one thing under test.
 */
import { classifyAccessError } from '@/core/data/accessErrors';
import { ApiError } from '@/core/api/errors';

import * as home from './patientHome';
import { derivePatientHomeCareQuery, derivePatientHomeCareState } from './patientHomeCare';

const rx = { prescriptionId: 'rx', status: 'active', patientChoosePharmacy: false, validUntil: 5000 };
const queued = {
  inQueue: true,
  queueId: 'q',
  triageBand: 'routine',
  position: 0,
  peopleAhead: 0,
  estimatedWaitMinutes: 4,
  assigned: false,
  consultationId: null,
  sla: { state: 'on_track', targetMinutes: 30, elapsedMinutes: 2 },
  reassurance: 'Soon',
};

// An active prescription needs a readable end date, an expired one doesn't. In the queue, a null
// consultationId is accepted only while nobody is assigned, and an undefined one not at all.
test.each([
  [home.isPatientHomeAppointmentList, [{ appointmentId: 'a', date: '2026-02-03', startTime: '09:00' }], true],
  [home.isPatientHomeAppointmentList, [{ appointmentId: 'a', date: 'soon', startTime: '09:00' }], false],
  [home.isPatientHomePrescriptionList, [{ ...rx, validUntil: '' }], false],
  [home.isPatientHomePrescriptionList, [{ ...rx, validUntil: '', status: 'expired' }], true],
  [home.isPatientHomeQueueStatus, { inQueue: false }, true],
  [home.isPatientHomeQueueStatus, queued, true],
  [home.isPatientHomeQueueStatus, { ...queued, assigned: true }, false],
  [home.isPatientHomeQueueStatus, { ...queued, consultationId: undefined }, false],
])('form %#', (check, answer, isGood) => expect(check(answer)).toBe(isGood));

// 'UNPAID' fails because payment words are compared exactly, while the visit's status is trimmed
// and lowercased. A stated balance of 0 wins over the fee of 5000. With 4000 of 5000 paid, 1000 is
// still owed.
test.each([
  [{}, true],
  [{ paymentStatus: 'UNPAID' }, false],
  [{ status: ' Canceled' }, false],
  [{ remainingBalanceNgn: 0, fee: 5000 }, false],
  [{ remainingBalanceNgn: 'some' }, true],
  [{ servicePrice: 5000, paidAmount: 5000 }, false],
  [{ servicePrice: 5000, paidAmount: 4000 }, true],
])('a consultation with %j is still to be paid: %s', (more, isOwed) => {
  expect(home.isPatientHomeUnpaidConsultation({ consultationId: 'c', paymentStatus: 'unpaid', ...more })).toBe(isOwed);
});

test('a refill is due once the prescription was dispensed or has run out', () => {
  // The first runs out exactly now, which is due. The second ends at 6 × 1000 = 6000, since
  // seconds is preferred to _seconds. The third is due by its status although it runs until 9000.
  const due = [
    rx,
    { ...rx, validUntil: { seconds: 6, _seconds: 1 } },
    { ...rx, status: 'dispensed', validUntil: 9000 },
  ];
  expect(due.map((one) => home.isPatientHomeRefillDue(one, 5000))).toEqual([true, false, true]);
});

test('several reads are told as one: a refusal before a failure before loading', () => {
  const idle = { data: undefined, loading: false, error: null, accessError: null, stale: false, lastUpdatedAt: null };
  const loading = { ...idle, loading: true };
  // The text isn't an array, so the read counts as failed although it carries no error.
  const unusable = derivePatientHomeCareQuery({ ...idle, data: 'nonsense' }, Array.isArray);
  const refused = { ...idle, data: [], accessError: classifyAccessError(new ApiError(403, 'No', 'FORBIDDEN')) };
  const kept = (lastUpdatedAt: number) => ({ ...idle, data: [], stale: true, lastUpdatedAt });
  // No reads at all give content, and so does one that is loading beside one with saved data. The
  // last two rows put the weaker state first, to show that order in the list doesn't matter.
  const told = [[], [loading], [loading, kept(1)], [loading, unusable], [unusable, refused]];
  expect(told.map((reads) => derivePatientHomeCareState(reads).presentation)).toEqual([
    'content',
    'loading',
    'content',
    'unavailable',
    'access-error',
  ]);
  expect(derivePatientHomeCareState([kept(9), kept(4)]).savedLastUpdatedAt).toBe(4);
});
