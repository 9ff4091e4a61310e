import { canAddConsultAddendum, canClaimConsult, canManageRefills, canPrescribe } from '../permissions';
import { assessProQueueContext, readQueueRow, shownNameOf, toldApart } from '../queueRow';
import { resolveProClaimRecovery, type ClaimRecoveryInput } from './claimRecovery';
import { compareProQueuePriority, isQueuePatientOnline } from './queueOrder';
import { scheduleHasHours } from './scheduleHours';

test('the sickest go first, and among equals who has waited longest', () => {
  const inOrder = [
    { esiLevel: 2, createdAt: 1 },
    { urgencyLevel: 'EMERGENCY', createdAt: 2 },
    { redFlags: ['Stridor'], priorityWeight: 9, createdAt: 3 },
    { labResultReady: true, priorityWeight: 9 },
    { triageCategory: 'urgent', walkInCode: 'A1' },
    { urgencyLevel: 'high' },
    { queueType: 'walk_in' },
    { walkInCode: ' ', esiLevel: 3 },
    { queueJoinedAt: { seconds: 1 }, createdAt: 9000 },
    { scheduledAt: 2000 },
    { priorityWeight: 7 },
  ].map(readQueueRow);
  expect([...inOrder].reverse().sort(compareProQueuePriority)).toEqual(inOrder);
});

test("a patient is online by the server's word, else for 45 minutes after joining", () => {
  const rows = [{ createdAt: 1 }, { createdAt: 2 }, { createdAt: 2, patientOnline: false }, {}].map(readQueueRow);
  expect(rows.map((row) => isQueuePatientOnline(row, 2_700_002))).toEqual([false, true, false, false]);
});

test.each([
  [{ status: 'Awaiting_Doctor' }, 'ready', 0],
  [{}, 'gaps', 0],
  [{ intakeCompleted: true, contextStatus: 'insufficient' }, 'gaps', 0],
  [{ intakeCompleted: true, historyGaps: [1], missingInformation: [1, 2] }, 'gaps', 2],
  [{ returnedFromDiagnostics: true }, 'lab', 0],
])('the history of %j is %s', (row, bucket, gapCount) =>
  expect(assessProQueueContext(row)).toEqual({ bucket, gapCount }),
);

test.each<[Partial<ClaimRecoveryInput>, string?, string?]>([
  [{ canClaim: true }, undefined, undefined],
  [{ canClaim: true, credentialBlocked: true }, 'credential', 'Licence verification required'],
  [{ claimBlockedCode: 'No LICENSE for this facility' }, 'credential', 'Licence verification required'],
  [{ claimBlockedCode: 'QUEUE_SCOPE_DENIED' }, 'facility', 'Facility context mismatch'],
  [{ claimBlockedReason: 'assigned_to_you' }, 'open_chart', 'Already yours'],
  [{ claimBlockedReason: 'assigned_to_you', consultationId: '' }, 'refresh', 'Already yours'],
  [{ claimBlockedReason: 'intake_in_progress' }, 'brief', 'Intake still in progress'],
  [{ claimBlockedCode: 'holding' }, 'restore', 'Patient on 15m hold'],
  [{ canClaim: false }, 'refresh', 'Cannot be claimed right now'],
])('%j is put right by %s', (input, kind, badge) => {
  const recovery = resolveProClaimRecovery({ consultationId: 'c', ...input });
  expect([recovery?.kind, recovery?.badge]).toEqual([kind, badge]);
});

test.each([
  [{ weeklySchedule: { Mon: [{}] } }, true],
  [{ weeklySchedule: {}, days: [{ periods: [{}] }] }, false],
  [{ days: [{ isActive: false, periods: [{}] }] }, false],
  [{ friday: { start: '09:00', end: '12:00' } }, true],
  [{ friday: 'Closed', note: 'text' }, false],
])('%j has working hours: %s', (schedule, hasHours) => expect(scheduleHasHours(schedule)).toBe(hasHours));

test('a permission widens a rule only from a list, and never those on claims and refills', () => {
  expect([canPrescribe(undefined, ['clinical.prescribe']), canAddConsultAddendum('nurse')]).toEqual([true, true]);
  expect([
    canPrescribe('Doctor', 'clinical.prescribe'),
    canClaimConsult('midwife'),
    canManageRefills('nurse', ['clinical.prescribe']),
  ]).toEqual([false, false, false]);
});

test('two patients of one short name are told apart, and whoever sits in the waiting room can be reached', () => {
  const rowOf = (patientName: string, more = {}) => readQueueRow({ consultationId: patientName, patientName, ...more });
  const rows = [rowOf('Blessing Okafor'), rowOf('Blessing Osagie'), rowOf('Efosa Igho')];
  expect(toldApart(rows).map(shownNameOf)).toEqual(['Blessing Ok.', 'Blessing Os.', 'Efosa I.']);
  expect(isQueuePatientOnline(rowOf('A B', { walkInCode: 'W1', createdAt: 1 }), Date.now())).toBe(true);
});
