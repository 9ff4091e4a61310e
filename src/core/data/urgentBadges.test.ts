/*
 * Checks the way from server answers to badges: which kinds a role sees, how each count is made,
 * and how it is capped, ordered and linked. The role tests replace fetch with a stub that looks up
 * answers by path and records what was asked. The other counts are made from readings passed in
 * directly, through the same readers that the screens' data goes through. Badges are compared as
 * "label display href" texts, so their order is checked too.
 */
import { isControlledPrescription } from '@/core/api/endpoints/controlledDrugs';
import { readLabOrders } from '@/core/rules/lab/labOrder';
import { readPrescriptions } from '@/core/rules/clinical/prescription';

import { readRpmAlerts } from './rpmAlerts';
import { readSlaDashboard } from './slaBoard';
import {
  alertCounts,
  badgeKindsForRole,
  buildVisibleBadges,
  fetchUrgentCounts,
  formatBadgeCount,
  labCounts,
  prescriptionCounts,
  queueCounts,
} from './urgentBadges';

let answers: Record<string, unknown>;
let asked: string[];

// Both start afresh for each test; otherwise the check that nothing was asked would see the
// requests of earlier rows.
beforeEach(() => {
  asked = [];
  answers = {};
  globalThis.fetch = jest.fn(async (url) => {
    const path = String(url).split('/api/v1')[1] ?? '';
    asked.push(path);
    const answer = answers[path];
    // A path without a given answer fails, which leaves its count null and so shows no badge.
    if (answer === undefined) return new Response('{}', { status: 500 });
    return new Response(JSON.stringify({ success: true, data: answer }));
  });
});

const shown = async (role: string, facilityId?: string) =>
  buildVisibleBadges(await fetchUrgentCounts(role, facilityId), badgeKindsForRole(role), false, role).map(
    ({ label, display, href }) => `${label} ${display} ${href}`,
  );

/**
 * Three of these count as open, since a missing status reads as open and case is ignored. With the
 * acknowledged one that makes 4 for RPM; the resolved one is dropped. Only one open alert is
 * critical, as the acknowledged one doesn't count there.
 */
const ALERTS = [
  { status: 'open', severity: 'CRITICAL' },
  { severity: 'low' },
  { status: 'Open', severity: 'low' },
  { status: 'acknowledged', severity: 'critical' },
  { status: 'resolved', severity: 'critical' },
];

test.each([
  ['doctor', ALERTS, ['RPM 4 /alerts', 'Critical 1 /alerts']],
  ['midwife', { data: ALERTS }, ['Escalations 3 /escalations', 'Critical 1 /alerts']],
])('what a %s is shown of the monitoring alerts', (role, answer, expected) => {
  // Both badges weigh the same, so the larger count leads, although the doctor's list of kinds
  // names the critical results first.
  const badges = buildVisibleBadges(alertCounts(readRpmAlerts(answer)), badgeKindsForRole(role), false, role);
  expect(badges.map(({ label, display, href }) => `${label} ${display} ${href}`)).toEqual(expected);
});

test('the queue counts as the server does, else by its entries', () => {
  expect(queueCounts(readSlaDashboard({ summary: { total: 12 } }))).toEqual({ queue: 12, sla_breaches: 0 });
  // Without a total the single entry is counted, and 2.9 breaches are cut to 2.
  const board = readSlaDashboard({ summary: { breached: 2.9 }, queue: { items: [{}] } });
  expect(queueCounts(board)).toEqual({ queue: 1, sla_breaches: 2 });
});

// Ten discrepancies pass the cap of 9 and read "9+". The hospital and radiology roles show nothing
// because their kinds have no source in fetchUrgentCounts, and a site's pharmacist gets 0 pending
// prescriptions there.
test.each<[role: string, facilityId: string | undefined, answers: Record<string, unknown>, shown: string[]]>([
  ['hospital_admin', 'f1', {}, []],
  [
    ...(['pharmacist', 'f1'] as const),
    {
      '/pharmacies/f1/compliance/controlled-substances': { discrepancies: Array(10).fill({}) },
    },
    ['Controlled 9+ /inventory'],
  ],
  ['pharmacist', undefined, {}, []],
  [
    ...(['platform_pharmacist', 'f1'] as const),
    {
      '/pharmacies/platform/prescriptions/controlled-alerts?status=actionable&limit=50': [{}, {}],
      '/pharmacies/platform/prescriptions/review?status=pending_pharmacist_review': [{}],
    },
    ['Controlled 2 /(tabs)/prescriptions', 'Scripts 1 /prescriptions'],
  ],
  ['rad_admin', 'f1', {}, []],
])('%s at %s', async (role, facilityId, given, badges) => {
  answers = given;
  expect(await shown(role, facilityId)).toEqual(badges);
  // This applies to the pharmacist without a facility: the count is 0 without any request.
  if (!facilityId && !badges.length) expect(asked).toEqual([]);
});

test("a laboratory's badges count its work and its critical orders", () => {
  const orders = readLabOrders([
    { status: 'processing', priority: 'STAT' },
    { status: 'released', critical: true },
    { status: 'released', critical: 'true' },
  ]);
  // Released orders are no pending work, but being released doesn't keep an order out of the
  // critical count.
  expect(labCounts(orders)).toEqual({ pending_lab: 1, critical_values: 2 });
});

test('a prescription counts by its step, and without one by its status', () => {
  // The first counts because "routed" is pending work and goes before "done"; the second has only
  // its status to go by, and the empty one adds nothing.
  const prescriptions = readPrescriptions([{ workflowStatus: 'routed', status: 'done' }, { status: 'open' }, {}]);
  expect(prescriptionCounts(prescriptions)).toEqual({ pending_prescriptions: 2 });
});

// Fractions are cut, not rounded, and the cap shows from 100 on, so 99 is still told exactly.
test.each([
  [0, ''],
  [-1, ''],
  [NaN, ''],
  [7.9, '7'],
  [99, '99'],
  [100, '99+'],
])('%d reads "%s"', (count, text) => expect(formatBadgeCount(count)).toBe(text));

// Only a real true counts as a flag: the text "true" and the number 1 do not, nor does an empty
// list. A null among the medications is passed over.
test.each([
  [{ medications: [{ drugClass: 'Controlled' }] }, true],
  [{ medications: [null, { controlled: true }] }, true],
  [{ controlledMedications: ['codeine'] }, true],
  [{ isControlled: 'true', containsControlledSubstance: 1, controlledMedications: [] }, false],
  [null, false],
])('whether %j is controlled: %s', (prescription, isControlled) =>
  expect(isControlledPrescription(prescription)).toBe(isControlled),
);
