import { readSlaDashboard } from '@/core/data/slaBoard';

import { attentionReasonBadge } from './attention/attention';
import { formatOpenFor, tierText } from './escalations/escalations';
import { isFailedJobRun } from './ops/jobs';
import { coverageAlertText, readCoverage, readModuleUsage, readPlatformAnalytics } from './pulse/pulse';
import { buildReferralLookupQuery, referralStatusText } from './referrals/lookup';

test("the board lists the worst first, and equals in the server's order", () => {
  const states = ['at_risk', undefined, 'breached', 'odd', 'breached'];
  const { queue } = readSlaDashboard({ queue: states.map((state, queueId) => ({ queueId, sla: { state } })) });
  expect(queue.map(({ id }) => id)).toEqual(['2', '4', '0', '1', '3']);
});

test.each([
  [undefined, 'Unknown'],
  [-5, 'Unknown'],
  [59.4, '59 min'],
  [59.5, '1 h'],
  [24 * 60 - 1, '23 h 59 min'],
  [48 * 60 - 1, '1 day'],
  [48 * 60, '2 days'],
])('open for %s minutes reads "%s"', (minutes, text) => expect(formatOpenFor(minutes)).toBe(text));

test('a tier names its ladder only when it lies on it', () => {
  expect([tierText(0, 3), tierText(2, 3), tierText(3, 2)]).toEqual(['Not escalated yet', 'Tier 2 of 3', 'Tier 3']);
});

test.each([
  ['unpaid', 'Awaiting payment', 'warning'],
  ['Stuck_in_intake', 'Stuck In Intake', 'danger'],
  ['other', 'Other', 'neutral'],
])('a consultation flagged as %s', (reason, label, tone) =>
  expect(attentionReasonBadge(reason)).toEqual({ label, tone }),
);

test('a run has failed by any of its signs', () => {
  const runs = [{}, { status: 'ERRORED' }, { ok: true, error: 'x' }, { success: false }, { errors: 2 }];
  expect(runs.map(isFailedJobRun)).toEqual([false, true, true, true, false]);
});

test('figures go by several names, and a null ends the search', () => {
  const figures = readPlatformAnalytics({ totalUsers: null, users: 5, facilityCount: ' 7 ', active: '' });
  expect(figures).toEqual({ users: null, facilities: 7, consultations: null, active: null });
  expect(readModuleUsage({ usage: { ai_triage: { total: '4' }, pos: 0 } })).toEqual([{ label: 'Ai Triag', value: 4 }]);
});

test('the alarm about doctors needs a summary, and counts in plain words', () => {
  expect(readCoverage({ doctors: [{}] }).isNobodyOnline).toBe(false);
  expect(coverageAlertText(readCoverage({ summary: { waitingPatientsCount: 1, scheduledButOfflineCount: 2 } }))).toBe(
    '1 patient is waiting in the queue with 0 available doctors online. 2 doctors are scheduled on shift right now but offline.',
  );
});

test.each([
  ['mrn', ' ', { problem: 'Enter the patient mrn.' }],
  ['mrn', ' qnm-1 ', { query: { mrn: 'QNM-1' } }],
  ['reference', 'x'.repeat(129), { problem: 'That is too long. Check and try again.' }],
  ['phone', '123-456', { problem: 'Enter the full phone number.' }],
  ['phone', ' +123 4567', { query: { phone: '+123 4567' } }],
] as const)('a lookup by %s, case %#', (kind, typed, built) =>
  expect(buildReferralLookupQuery(kind, typed)).toEqual(built),
);

test("a referral's status falls back on its tracking word", () => {
  expect(referralStatusText({ status: 'SENT', trackingStatus: 'x' })).toBe('Waiting for the receiving facility');
  expect(referralStatusText({ status: 'open', trackingStatus: 'on_the_way' })).toBe('on the way');
  expect(referralStatusText({ status: 'open', trackingStatus: '' })).toBe('Unknown');
});
