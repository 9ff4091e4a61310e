/** The ledger, insurance claims, the platform's people, equipment and stock lots. */
import { foundIn, Refusal, type Area, type Asked } from '../../api';
import { accountNamed } from '../../people';
import { dayIn, daysAgo, hoursAgo, now } from '../../records/when';
import { kept, type World } from '../../world';

/**
 * Age is the number of days since the invoice was made. Both the billing month and the due date
 * are derived from it, and a paid invoice needs an age above 5 for its payment to lie in the past.
 */
const INVOICES: [facilityName: string, status: string, age: number, charges: Record<string, number>][] = [
  ['Lagoon View Hospital', 'sent', 3, { inpatient: 60_000, theatre: 35_000, ai_triage: 15_000 }],
  ['Hope Clinic', 'overdue', 40, { ai_triage: 15_000, care_station: 10_000 }],
  ['Alpha Pharmacy', 'paid', 41, { point_of_sale: 12_000 }],
];

/**
 * Built afresh on each call, so the dates move along with today. Hope Clinic, at place 1 and age
 * 40, becomes INV-309 with a due date of dayIn(-26), which is the 26 days late that the anomaly
 * further down speaks of. The slices need dayIn to give the year first and the month at characters
 * 5 and 6. Summing has no starting value, so an invoice without charges would throw.
 */
const invoices = () =>
  INVOICES.map(([facilityName, status, age, charges], place) => ({
    invoiceNumber: `INV-${310 - place}`,
    facilityName,
    status,
    billingPeriod: { year: Number(dayIn(-age).slice(0, 4)), month: Number(dayIn(-age).slice(5, 7)) },
    lineItems: Object.entries(charges).map(([addonId, chargeAmount]) => ({ addonId, chargeAmount })),
    total: Object.values(charges).reduce((sum, charge) => sum + charge),
    createdAt: daysAgo(age),
    dueDate: dayIn(14 - age),
    paidAt: status === 'paid' ? daysAgo(age - 5) : undefined,
  }));

/**
 * One claim for each status, six days apart. The amounts hang together: 7500 + 12,000 = 19,500
 * billed, 10 percent of it is the patient's 1950, and the remaining 17,550 is what a paid claim
 * has approved. The Set keeps the draft claim from listing its first step twice. The denied claim,
 * at place 2, was drafted 14 days ago and denied 13 days ago. Handlers change these objects in
 * place, so they count on getting the same ones at the next call.
 */
const claims = kept(() =>
  ['draft', 'submitted', 'denied', 'paid'].map((status, place) => ({
    claimId: `claim-${place + 1}`,
    status,
    memberId: `HMO-4471${place}`,
    encounterDate: daysAgo(3 + 6 * place),
    createdAt: daysAgo(2 + 6 * place),
    totalBilled: 19_500,
    copayPercent: 10,
    patientResponsibility: 1950,
    approvedAmount: status === 'paid' ? 17_550 : undefined,
    denialReason: status === 'denied' ? 'No pre-authorisation for the test' : undefined,
    lineItems: [
      { description: 'General consultation', serviceCode: 'CON-01', quantity: 1, billedAmount: 7500 },
      { description: 'Full blood count', serviceCode: 'LAB-14', quantity: 1, billedAmount: 12_000 },
    ],
    history: [...new Set(['draft', status])].map((step, later) => ({
      status: step,
      at: daysAgo(2 + 6 * place - later),
    })),
  })),
);

/**
 * Serves as the handler for a single claim and as the lookup inside moveClaim, which is why it
 * takes the whole request.
 */
const claimOf = ({ param }: Asked, world: World) =>
  foundIn(claims(world), ({ claimId }) => claimId === param('id'), 'Claim');

/**
 * Makes a handler that moves the claim in the path to one fixed status. The request body is not
 * read, so a refresh gives 'accepted' and an appeal keeps no text.
 */
const moveClaim = (status: string) => (asked: Asked, world: World) => {
  const claim = claimOf(asked, world);
  // The history only grows: calling the same route twice leaves two steps with their own times.
  claim.history.push({ status, at: now() });
  // Changes the kept claim itself and returns it, so the list of claims shows the new status too.
  return Object.assign(claim, { status });
};

/**
 * Read from the accounts on every call and stripped down to the user, which leaves the password
 * behind. People invited to a facility get no staffTier and so are not counted here.
 */
const platformStaff = (world: World) =>
  world.accounts.map(({ user }) => user).filter(({ staffTier }) => staffTier === 'platform');

/**
 * Constant data that no route here changes. Work orders point to these by assetId, so an id
 * changed here must be changed there as well.
 */
const ASSETS = [
  {
    assetId: 'asset-1',
    name: 'Oxygen concentrator',
    assetTag: 'EQ-014',
    model: 'OC-10L',
    serialNumber: 'SN88213',
    category: 'Medical',
    status: 'in_repair',
  },
  {
    assetId: 'asset-2',
    name: 'Standby generator',
    assetTag: 'PW-002',
    model: '60 kVA',
    category: 'Power',
    status: 'active',
  },
  { assetId: 'asset-3', name: 'Vaccine refrigerator', assetTag: 'EQ-031', category: 'Cold chain', status: 'inactive' },
];

/**
 * Only the status of these changes while the server runs. The third asset has no work order, so
 * asking for its orders gives an empty list.
 */
const workOrders = kept(() => [
  {
    workOrderId: 'work-1',
    assetId: 'asset-1',
    title: 'Replace the sieve beds',
    type: 'corrective',
    priority: 'high',
    status: 'in_progress',
    downtimeMinutes: 310,
  },
  {
    workOrderId: 'work-2',
    assetId: 'asset-2',
    title: 'Quarterly service',
    type: 'preventive',
    priority: 'normal',
    status: 'open',
    downtimeMinutes: 0,
  },
]);

/**
 * Makes the start and complete handlers. Only the order's status changes: its downtime and the
 * status of the asset it belongs to stay as they were.
 */
const moveWorkOrder =
  (status: string) =>
  ({ param }: Asked, world: World) =>
    Object.assign(
      foundIn(workOrders(world), ({ workOrderId }) => workOrderId === param('id'), 'Work order'),
      { status },
    );

/**
 * The three lots cover different cases: one in stock, one empty but active, and one archived that
 * expired 20 days ago and has no unit. The empty lot refuses every negative adjustment.
 */
const lots = kept(() => [
  {
    lotId: 'lot-1',
    name: 'Examination gloves, medium',
    quantity: 42,
    unit: 'boxes',
    batchNumber: 'GL-2291',
    expiryDate: dayIn(400),
    status: 'active',
  },
  {
    lotId: 'lot-2',
    name: 'Normal saline 500 ml',
    quantity: 0,
    unit: 'bags',
    batchNumber: 'NS-0817',
    expiryDate: dayIn(150),
    status: 'active',
  },
  {
    lotId: 'lot-3',
    name: 'Syringes 5 ml',
    quantity: 120,
    batchNumber: 'SY-1140',
    expiryDate: dayIn(-20),
    status: 'archived',
  },
]);

/**
 * The accounting overview is written out by hand from INVOICES: 110,000 + 25,000 + 12,000 =
 * 147,000, of which 12,000 is paid and 135,000 open. Only invoiceCount follows the table, so a
 * changed invoice means changing these sums too. In the staff list the default status stands
 * before the user's own fields, so a status on the user wins.
 */
export const backOfficeArea: Area = {
  'GET /accounting/overview': () => ({
    totalRevenue: 147_000,
    totalPaid: 12_000,
    totalOutstanding: 135_000,
    thisMonthBilled: 110_000,
    invoiceCount: INVOICES.length,
    overdueCount: 1,
    activeBillingConfigs: 3,
  }),
  'GET /accounting/invoices': invoices,
  'GET /accounting/ai/anomalies': () => [
    {
      id: 'signal-1',
      type: 'late_payment',
      date: dayIn(-1),
      risk: 'medium',
      status: 'open',
      description: 'Hope Clinic has not paid for 26 days beyond its due date.',
    },
  ],

  'GET /insurance/claims': (_, world) => claims(world),
  'GET /insurance/claims/:id': claimOf,
  'POST /insurance/claims/:id/submit': moveClaim('submitted'),
  'POST /insurance/claims/:id/status/refresh': moveClaim('accepted'),
  'POST /insurance/claims/:id/appeal': moveClaim('appealed'),
  'GET /insurance/providers': () => [
    {
      hmoId: 'hmo-1',
      name: 'Baobab Health Plan',
      adapterKey: 'direct',
      website: 'https://baobab.example',
      active: true,
    },
    { hmoId: 'hmo-2', name: 'Niger Delta Mutual', adapterKey: 'manual', active: true },
  ],
  'GET /insurance/policies': () => [
    {
      policyId: 'policy-1',
      memberId: 'HMO-44710',
      planName: 'Family Silver',
      copayPercent: 10,
      effectiveDate: dayIn(-200),
      expiryDate: dayIn(165),
      lastEligibility: { status: 'eligible', checkedAt: hoursAgo(30) },
    },
  ],

  'GET /hr/metrics/summary': (_, world) => ({ present: platformStaff(world).length - 1, leave: 1 }),
  'GET /hr/roles/summary': (_, world) => {
    // Holds one entry per person, so a role appears as often as it has people.
    const roles = platformStaff(world).map(({ role }) => role);
    // Repeated roles write the same key with the same count, which leaves one entry for each.
    // Roles of a, b and b give a: 1 and b: 2.
    return Object.fromEntries(roles.map((role) => [role, roles.filter((other) => other === role).length]));
  },
  'GET /hr/staff': (_, world) =>
    platformStaff(world).map((user, place) => ({
      status: 'active',
      ...user,
      mfaEnabled: place > 0,
      lastLogin: hoursAgo(1 + 3 * place),
    })),
  'GET /hr/activity-log': () => [
    {
      logId: 'log-1',
      action: 'facility_approved',
      userId: accountNamed('admin').user.userId,
      timestamp: hoursAgo(2),
      entityType: 'facility',
      entityId: 'fac-7',
    },
  ],

  'GET /procurement/assets': () => ASSETS,
  'GET /procurement/work-orders': ({ query }, world) =>
    workOrders(world).filter(({ assetId }) => assetId === query.assetId),
  'PATCH /procurement/work-orders/:id/start': moveWorkOrder('in_progress'),
  'PATCH /procurement/work-orders/:id/complete': moveWorkOrder('completed'),
  'GET /procurement/lots': (_, world) => lots(world),
  'POST /procurement/lots/:id/adjust': ({ param, body }, world) => {
    // This is the kept lot and not a copy, so the assignment at the end lasts.
    const lot = foundIn(lots(world), ({ lotId }) => lotId === param('id'), 'Lot');
    // The delta is signed: 42 boxes with a delta of -2 leave 40, and with 10 they become 52.
    const quantity = lot.quantity + Number(body.delta);
    // Taking the very last item is allowed, since zero passes. The check comes before the
    // assignment, so a refused adjustment leaves the quantity untouched.
    if (quantity < 0) throw new Refusal(409, 'The lot holds too little.');
    return Object.assign(lot, { quantity });
  },
};
