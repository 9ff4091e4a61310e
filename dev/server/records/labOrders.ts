/** Laboratory orders, from the doctor's request to the printed report in the patient's hand. */
import { foundIn } from '../api';
import { accountNamed, FACILITIES } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { hoursAgo, minutesAgo, now } from './when';

export interface LabResultRow {
  testName: string;
  value: string;
  unit: string;
  referenceRange: string;
  status: string;
  notes: string;
}

/**
 * One order from request to handout. The required fields are those that `labOrder` fills in for
 * every order; the optional ones appear as the order moves on, so readers must expect them to be
 * undefined at earlier steps.
 */
export interface LabOrder {
  orderId: string;
  orderNumber: string;
  entityVersion: number;
  /** Empty while the order waits for a laboratory to claim it with its PIN. */
  labId: string;
  /**
   * Set on an order that no laboratory holds yet. In the seeds it goes together with an empty
   * `labId`, as on "lab-10".
   */
  transferPin?: string;
  consultationId?: string;
  admissionId?: string;
  doctorId: string;
  patientId: string;
  patientName: string;
  patientPhone: string;
  tests: { name: string }[];
  clinicalNotes?: string;
  priority: string;
  critical?: boolean;
  status: string;
  totalCost: number;
  /**
   * Worked out once, when the order is made. A later change of `paymentStatus` does not alter it,
   * so code that takes a payment has to set both.
   */
  balanceDueNgn: number;
  paymentStatus: string;
  hmoPreAuthCode?: string;
  debtorId?: string;
  creditReportReleaseMode?: string;
  statOverride?: { authorizedBy: string; reason: string };
  specimens: { specimenKey: string }[];
  /**
   * In the seeds this is "ACC-26-" and the first three characters of the handwritten tube code:
   * "003-SA-S" gives "ACC-26-003".
   */
  specimenNumber?: string;
  handwrittenCode?: string;
  /**
   * Takes over from `handwrittenCode` after a rejection: "lab-4" has the first code cleared and
   * holds "004-AN-E-R1" here.
   */
  pendingRedrawCode?: string;
  /**
   * The patient's initials in capitals, "SO" for Segun Oladipo. The seeded tube codes carry the
   * same pair in the middle, so the two must agree when a seed is given another patient.
   */
  checkPair: string;
  redrawGate1Inherited?: boolean;
  rejectionReasonCode?: string;
  rejectionReason?: string;
  resultId?: string;
  results: LabResultRow[];
  enteredBy?: string;
  interpretation?: string;
  deltaWarnings?: { analyteCode: string; message: string }[];
  qcApprovedAt?: string;
  /**
   * `releasedLabResults` goes by this field and not by `status`. While it is unset the order
   * yields no rows, even if `results` is filled, as on "lab-6"; once set, it also becomes the
   * `createdAt` of each released row.
   */
  validatedAt?: string;
  printCount: number;
  handoutStatus?: string;
  createdAt: string;
}

/**
 * Tests are asked for by name alone and `labOrder` turns them into objects, which is why `tests`
 * is taken out of the optional part. Any other field may be given to override its default.
 */
export type NewLabOrder = { patientId: string; tests: string[] } & Partial<Omit<LabOrder, 'tests'>>;

/**
 * Prices are looked up by exact name, capitals included. A test under another spelling is still
 * accepted, but at the fallback price in `labOrder`.
 */
export const LAB_TESTS: [name: string, price: number][] = [
  ['Full Blood Count', 5000],
  ['Malaria Parasite', 2500],
  ['Fasting Blood Glucose', 2000],
  ['Lipid Panel', 9000],
  ['Liver Function Test', 8500],
  ['Kidney Function Test', 8000],
  ['Electrolytes', 6500],
  ['HbA1c', 7500],
  ['Urinalysis', 1500],
  ['Widal', 2000],
];

/**
 * Builds an order without storing it, for the seeds and `addLabOrder` alike. `tests` is split off
 * from `known` so that the final spread cannot put the plain names back over the objects made from
 * them.
 */
function labOrder(world: World, number: number, { tests, ...known }: NewLabOrder): LabOrder {
  // Name and phone are copied into the order at this moment, so a later change to the patient does
  // not reach orders that already exist.
  const { name, phone, firstName, lastName } = patientOf(world, known.patientId);
  // Full Blood Count and Malaria Parasite come to 5000 + 2500 = 7500. A name missing from
  // `LAB_TESTS` counts as 3000, and an empty list gives 0.
  const totalCost = tests.reduce((sum, test) => sum + (LAB_TESTS.find(([one]) => one === test)?.[1] ?? 3000), 0);
  // `known` is spread last, so whatever the caller gives wins over the defaults, and a key given
  // as undefined wipes its default too. The balance looks at `known.paymentStatus` because the
  // object under construction cannot be read yet: only "paid" gives 0, while the "credit" order
  // "lab-7" still owes its full 9000.
  return {
    orderId: `lab-${number}`,
    orderNumber: `LAB-2026-${String(number).padStart(4, '0')}`,
    entityVersion: 1,
    labId: FACILITIES.laboratory.id,
    doctorId: accountNamed('doctor').user.userId,
    patientName: name,
    patientPhone: phone,
    tests: tests.map((test) => ({ name: test })),
    priority: 'normal',
    status: 'pending',
    totalCost,
    balanceDueNgn: known.paymentStatus === 'paid' ? 0 : totalCost,
    paymentStatus: 'pending',
    specimens: [],
    checkPair: `${firstName.charAt(0)}${lastName.charAt(0)}`.toUpperCase(),
    results: [],
    printCount: 0,
    createdAt: now(),
    ...known,
  };
}

/**
 * The fields that an order gains once it is paid for and its sample is taken. It is spread into a
 * seed, so a seed that differs must state its own value after the spread: "lab-4" clears
 * `handwrittenCode` and "lab-7" sets `paymentStatus` to "credit" in that way.
 */
const drawn = (tube: string) => ({
  paymentStatus: 'paid',
  specimens: [{ specimenKey: 'primary' }],
  handwrittenCode: tube,
  specimenNumber: `ACC-26-${tube.slice(0, 3)}`,
});

/**
 * Gives a single result row with an id made from the test name: "Lipid Panel" becomes
 * "lab-result-lipid-panel". Two orders for the same test would therefore share a `resultId`.
 */
const result = (testName: string, value: string, unit: string, referenceRange: string, status = 'normal') => ({
  resultId: `lab-result-${testName.toLowerCase().replaceAll(' ', '-')}`,
  results: [{ testName, value, unit, referenceRange, status, notes: '' }],
});

/** "lab-1" to "lab-10": one at each step, and one that waits to be claimed with the PIN 482913. */
export const labOrders = kept((world) => {
  // The place in this list decides the id, and the tube codes begin with the same number: the
  // third seed is "lab-3" and has tube "003-SA-S". Add new seeds at the end, or the later ids
  // shift away from their codes.
  const seeds: NewLabOrder[] = [
    { patientId: 'pat-4', tests: ['Full Blood Count', 'Malaria Parasite'], createdAt: minutesAgo(12) },
    { patientId: 'pat-15', tests: ['Fasting Blood Glucose'], paymentStatus: 'paid', createdAt: minutesAgo(25) },
    {
      patientId: 'pat-10',
      tests: ['Kidney Function Test', 'Electrolytes'],
      priority: 'stat',
      status: 'sample_collected',
      createdAt: minutesAgo(48),
      ...drawn('003-SA-S'),
    },
    {
      patientId: 'pat-5',
      tests: ['Full Blood Count'],
      status: 'sample_rejected',
      rejectionReasonCode: 'CLOTTED_EDTA',
      rejectionReason: 'Clot seen on inversion',
      createdAt: hoursAgo(2),
      ...drawn('004-AN-E'),
      handwrittenCode: undefined,
      pendingRedrawCode: '004-AN-E-R1',
    },
    {
      patientId: 'pat-8',
      tests: ['Liver Function Test'],
      status: 'qc_pending',
      createdAt: hoursAgo(3),
      ...drawn('005-EI-S'),
      ...result('Liver Function Test', '41', 'U/L', 'ALT 7-56 U/L'),
    },
    {
      patientId: 'pat-1',
      tests: ['HbA1c'],
      status: 'awaiting_validation',
      createdAt: hoursAgo(4),
      qcApprovedAt: minutesAgo(20),
      deltaWarnings: [{ analyteCode: 'HBA1C', message: 'HbA1c rose from 7.1% to 9.4% in 90 days' }],
      ...drawn('006-CO-E'),
      ...result('HbA1c', '9.4', '%', '4.0-5.6 %', 'abnormal'),
    },
    {
      patientId: 'pat-16',
      tests: ['Lipid Panel'],
      status: 'validated',
      createdAt: hoursAgo(6),
      qcApprovedAt: hoursAgo(2),
      validatedAt: minutesAgo(95),
      ...drawn('007-WA-S'),
      ...result('Lipid Panel', '238', 'mg/dL', 'Total chol <200 mg/dL', 'abnormal'),
      paymentStatus: 'credit',
      creditReportReleaseMode: 'supervisor_override',
    },
    {
      patientId: 'pat-9',
      tests: ['Urinalysis'],
      status: 'completed',
      createdAt: hoursAgo(27),
      qcApprovedAt: hoursAgo(25),
      validatedAt: hoursAgo(24),
      printCount: 1,
      handoutStatus: 'handed_out',
      ...drawn('008-YA-U'),
      ...result('Urinalysis', 'Negative', '', 'Negative for glucose, protein, blood'),
    },
    { patientId: 'pat-14', tests: ['Widal'], status: 'cancelled', createdAt: hoursAgo(30) },
    { patientId: 'pat-13', tests: ['Malaria Parasite'], labId: '', transferPin: '482913', createdAt: hoursAgo(1) },
  ];
  return seeds.map((seed, place) => labOrder(world, place + 1, seed));
});

/** Goes to the stand-in's laboratory unless `labId` says otherwise. */
export function addLabOrder(world: World, asked: NewLabOrder): LabOrder {
  // Numbers go on from the length of the list: after the ten seeds comes "lab-11", shown as
  // "LAB-2026-0011". This keeps ids unique as long as orders are never taken out of the list, so
  // cancel one through its status.
  const order = labOrder(world, labOrders(world).length + 1, asked);
  // New orders go to the front. The length was read before this line, so the order does not count
  // itself.
  labOrders(world).unshift(order);
  return order;
}

/**
 * The id may come straight from a request, hence `unknown`. It is compared strictly, so only the
 * full string such as "lab-3" matches, never the number 3.
 */
export const labOrderOf = (world: World, id: unknown): LabOrder =>
  foundIn(labOrders(world), ({ orderId }) => orderId === id, 'Lab order');

/** What a doctor may see of these orders: one row for each test whose result has been released. */
export const releasedLabResults = (orders: LabOrder[]) =>
  orders.flatMap(({ validatedAt, results, resultId, orderId, consultationId, patientId, interpretation }) =>
    validatedAt
      ? results.map((row) => ({
          ...row,
          resultId,
          orderId,
          consultationId,
          patientId,
          interpretation,
          createdAt: validatedAt,
        }))
      : [],
  );
