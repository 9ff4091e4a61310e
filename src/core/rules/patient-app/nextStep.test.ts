/*
 * Checks which consultation a patient is sent to next, against a fixed clock so that the limits
 * can be tested to the hour. The cases sit just inside and just outside each time window, then set
 * joinable visits against finished ones. The last test fills the module-wide record of chosen
 * laboratories before it reads it back through the orders.
 */
import { isJoinableConsultForPatient, pickNextStepConsult, resolveConsultationReferral } from './nextStep';
import { applyRoutedLabOverrides, recordRoutedLabOrder } from './routedLabOrders';

const NOW = Date.UTC(2026, 2, 10, 12);
const hours = (offset: number) => NOW + offset * 3_600_000;
/**
 * Three hours is past the two for which a claim alone counts, so the rows below need a newer
 * claim, an open channel or a call from the queue.
 */
const claimed = { status: 'claimed', doctorId: 'd', claimedAt: hours(-3) };
const booked = (offset: number) => ({ status: 'confirmed', doctorId: 'd', scheduledAt: hours(offset) });

test.each([
  [{ status: 'waiting', createdAt: hours(-11) }, true],
  [{ status: 'waiting', createdAt: hours(-13) }, false],
  [claimed, false],
  [{ ...claimed, claimedAt: hours(-2) }, true],
  [{ ...claimed, careChannels: { clinical: { status: 'open' } } }, true],
  [{ ...claimed, id: 'called' }, true],
  [booked(0.51), false],
  [booked(0.5), true],
  [booked(-2.01), false],
  [{ ...booked(-3), chatHistory: [{ senderRole: 'doctor' }] }, true],
])('%j can be joined: %s', (consult, isJoinable) => {
  // The queue calls only the consultation 'called'; the other rows keep the id 'c' and gain
  // nothing from it.
  const queue = { inQueue: true, consultationId: 'called', status: 'called' };
  expect(isJoinableConsultForPatient({ id: 'c', ...consult }, queue, NOW)).toBe(isJoinable);
});

test('what can be joined goes before what is over, which stays the next step for a week', () => {
  const live = { id: 'live', status: 'in_progress', doctorId: 'd', startedAt: hours(-2) };
  const over = (at: number) => ({ id: 'over', status: 'completed', handoffSummary: {}, updatedAt: hours(at) });
  // The finished visit is newer by an hour, yet the live one wins.
  expect(pickNextStepConsult([over(-1), live], NOW)).toEqual({ consult: live, phase: 'live' });
  expect(pickNextStepConsult([over(-167)], NOW)?.phase).toBe('done');
  // A week is 168 hours, and the limit itself is already outside.
  expect(pickNextStepConsult([over(-168)], NOW)).toBeNull();
});

test("a referral is found by the handoff's id, and never for the lack of one", () => {
  // The empty referral comes first on purpose: comparing two missing ids would match it.
  const referrals = [{}, { id: 'r1' }];
  expect(resolveConsultationReferral({ handoffSummary: { referralId: ' r1 ' } }, referrals).referral).toBe(
    referrals[1],
  );
  expect(resolveConsultationReferral({}, referrals).referral).toBeUndefined();
});

test('a chosen laboratory shows on its order until the server names one', () => {
  recordRoutedLabOrder('a', 'lab-1', 'Clearwater');
  recordRoutedLabOrder('b', ' ');
  // The server's 'lab-9' stays and only the missing name is filled in. Order 'b' is unchanged
  // because a blank laboratory was never recorded.
  expect(applyRoutedLabOverrides([{ orderId: 'a', laboratoryId: 'lab-9' }, { id: 'b' }])).toEqual([
    { orderId: 'a', laboratoryId: 'lab-9', laboratoryName: 'Clearwater', patientChooseLab: false },
    { id: 'b' },
  ]);
});
