/** Who lies on the hospital's wards, with everything that their charts hold. */
import { foundIn } from '../api';
import { accountNamed, FACILITIES } from '../people';
import { kept, type World } from '../world';
import { patientOf } from './patients';
import { tokenFor } from './tokens';
import { dayIn, daysAgo, hoursAgo, minutesAgo, now } from './when';

/**
 * Chart rows differ in shape from tab to tab, so their fields go unchecked: a misspelt key in one
 * of them compiles.
 */
type Entry = Record<string, unknown>;

export interface Dose {
  administrationId: string;
  drugName: string;
  dosage: string;
  route: string;
  frequency: string;
  gtin: string;
  /**
   * Empty for a drug that is given as needed, so read the first time with care.
   */
  scheduledTimes: string[];
  status: string;
  withheldReason?: string;
}

/**
 * Holds what is known of the stay itself; what happens during it goes into the lists of
 * `Admission`. Discharge details aren't declared here, though a discharged stay carries them.
 */
export interface Stay {
  admissionId: string;
  facilityId: string;
  patientId: string;
  patientName: string;
  status: string;
  primaryDiagnosis: string;
  secondaryDiagnoses: string[];
  codeStatus: string;
  allergies: string[];
  admittedAt: string;
  attendingDoctorId: string;
  /** Whose own patient it is. */
  carerIds: string[];
  /**
   * One of the ids in `WARDS`. A bed's id starts with it, as in "MED-2".
   */
  wardId?: string;
  bedId?: string;
  expectedDischargeAt?: string;
  addendums: Entry[];
}

export interface Admission {
  stay: Stay;
  /** These lists have the newest first. */
  vitals: Entry[];
  notes: Entry[];
  orders: Entry[];
  flags: Entry[];
  reviews: Entry[];
  doses: Dose[];
  tasks: Entry[];
  /**
   * Amounts are naira. `paid` is a figure of its own and not a sum over `deposits`: the discharged
   * patient has paid 94,000 with no deposit listed.
   */
  account: { total: number; paid: number; deposits: Entry[]; debtorId?: string; isFinalized?: boolean };
}

export const WARDS = [
  { wardId: 'MED', name: 'Medical Ward', beds: 8 },
  { wardId: 'SURG', name: 'Surgical Ward', beds: 6 },
  { wardId: 'HDU', name: 'High Dependency', beds: 2 },
];

/** What the wristband of an admission reads. */
export const wristbandOf = (admissionId: string) => tokenFor('wristband', admissionId);

/** What a pack reads: its product, then expiry and lot. */
export const packCodeOf = (gtin: string) => `01${gtin}17${dayIn(400).slice(2).replaceAll('-', '')}10LOT42`;

const userId = (name: string) => accountNamed(name).user.userId;
/**
 * Spread into notes as their signature. The names are written out here and not read from the
 * accounts, so a renamed account must be changed here too.
 */
const NURSE = { authorName: 'Bisi Adeyemi', authorRole: 'nurse' };
const DOCTOR = { authorName: 'Adaeze Okonkwo', authorRole: 'doctor' };

/**
 * Opens a chart with empty lists and an active stay. `known` is spread last, so whatever the
 * caller passes wins over the defaults, and a key passed as `undefined` wipes its default.
 * Allergies and conditions are the arrays that `patientOf` gave, not copies, so replace them and
 * don't push to them.
 */
export function newAdmission(world: World, known: Pick<Stay, 'admissionId' | 'patientId'> & Partial<Stay>): Admission {
  const { name, allergies, conditions } = patientOf(world, known.patientId);
  return {
    stay: {
      facilityId: FACILITIES.hospital.id,
      patientName: name,
      status: 'active',
      primaryDiagnosis: '',
      secondaryDiagnoses: conditions,
      codeStatus: 'full_code',
      allergies,
      admittedAt: now(),
      attendingDoctorId: userId('doctor'),
      carerIds: [userId('doctor'), userId('nurse')],
      addendums: [],
      ...known,
    },
    vitals: [],
    notes: [],
    orders: [],
    flags: [],
    reviews: [],
    doses: [],
    tasks: [],
    account: { total: 25_000, paid: 0, deposits: [] },
  };
}

/**
 * The five measurements go by position: temperature, heart rate, blood pressure, breathing rate,
 * oxygen saturation. They are typed `unknown`, so the compiler won't notice two that are swapped.
 * Hours may be a fraction: 0.5 is thirty minutes ago.
 */
const reading = (
  hours: number,
  ...[temperature, heartRate, bloodPressure, respiratoryRate, oxygenSaturation]: unknown[]
) => ({
  recordedAt: hoursAgo(hours),
  temperature,
  heartRate,
  bloodPressure,
  respiratoryRate,
  oxygenSaturation,
});

/**
 * Reads an order such as "Furosemide, 40mg, IV, BD" as drug, dosage, route and frequency. The
 * separator is a comma with a space, and a part that is left out becomes an empty string.
 */
function dose(number: number, order: string, dueInMinutes: number | null, status = 'scheduled'): Dose {
  const [drugName = '', dosage = '', route = '', frequency = ''] = order.split(', ');
  // The sign is turned round because `minutesAgo` counts backwards: 10 becomes ten minutes from
  // now, and -240 becomes four hours ago. With `null` there is no set time at all.
  const scheduledTimes = dueInMinutes === null ? [] : [minutesAgo(-dueInMinutes)];
  // Thirteen digits and then the number, which makes the fourteen that `packCodeOf` puts between
  // its "01" and "17". Keep `number` to one digit, or the code grows too long and the parts after
  // it shift.
  const gtin = `0615110000000${number}`;
  return { administrationId: `dose-${number}`, drugName, dosage, route, frequency, gtin, scheduledTimes, status };
}

/** Two days in with pneumonia, and no better: every tab of his chart has something to show. */
function pneumonia(admission: Admission): Admission {
  const { admissionId, facilityId } = admission.stay;
  // The fields that the rows below share. They are spread first, so a row can still set its own
  // value.
  const order = { admissionId, facilityId, orderedByRole: 'doctor' };
  const flag = { admissionId, facilityId, createdByRole: 'nurse' };
  const task = { category: 'nursing', priority: 'routine', patientVisible: false };
  // Replaces the lists and the account but keeps the stay and the empty `reviews`. The four
  // readings, newest first, show him getting worse: over 22 hours the temperature climbs from 37.6
  // to 38.9 while oxygen saturation falls from 97 to 94.
  return {
    ...admission,
    vitals: [
      { ...reading(1, 38.9, 112, '108/68', 22, 94), painScore: 4, notes: 'Productive cough, sitting up.' },
      reading(5, 38.4, 102, '116/72', 20, 95),
      reading(11, 37.9, 94, '124/78', 20, 96),
      reading(23, 37.6, 88, '132/84', 18, 97),
    ],
    notes: [
      { noteId: 'note-2', ...NURSE, createdAt: hoursAgo(2), content: 'Slept poorly. Tolerating oral fluids.' },
      {
        noteId: 'note-1',
        ...DOCTOR,
        createdAt: hoursAgo(20),
        findings: 'Crackles at the right base, no wheeze.',
        plan: 'Continue IV antibiotics, repeat bloods in the morning.',
      },
    ],
    doses: [
      dose(1, 'Azithromycin, 500mg, IV, OD', 10),
      dose(2, 'Paracetamol, 1g, oral, PRN', null),
      dose(3, 'Metformin, 500mg, oral, BD', -240, 'administered'),
    ],
    orders: [
      {
        ...order,
        orderId: 'ward-order-2',
        type: 'lab',
        description: 'Morning bloods',
        priority: 'urgent',
        status: 'completed',
        orderedAt: hoursAgo(6),
        details: { tests: ['FBC', 'U&E'], specimenNumber: 'LV-20417', criticalFindingsCount: 1 },
        result: {
          enteredBy: 'Ibrahim Danjuma',
          notes: 'Potassium repeated and confirmed.',
          results: [
            { name: 'Potassium', value: 6.3, unit: 'mmol/L', referenceRange: '3.5 - 5.1', isCritical: true },
            { name: 'White cells', value: 15.2, unit: '×10⁹/L', minRange: 4, maxRange: 11, status: 'high' },
            { name: 'Haemoglobin', value: 13.4, unit: 'g/dL', referenceRange: '13 - 17', status: 'normal' },
          ],
        },
      },
      {
        ...order,
        orderId: 'ward-order-1',
        type: 'nursing',
        description: 'Strict fluid balance chart',
        priority: 'routine',
        status: 'active',
        orderedAt: hoursAgo(20),
        details: { orderType: 'fluid_monitoring', frequency: 'Every 4 hours' },
      },
    ],
    flags: [
      {
        ...flag,
        flagId: 'flag-1',
        reason: 'High risk of falls at night',
        priority: 'high',
        status: 'active',
        createdAt: hoursAgo(9),
      },
    ],
    tasks: [
      { ...task, taskId: 'task-1', title: 'Chest physiotherapy', status: 'pending', scheduledFor: hoursAgo(-2) },
      { ...task, taskId: 'task-2', title: 'Check the cannula site', status: 'completed', scheduledFor: hoursAgo(3) },
    ],
    account: { total: 186_500, paid: 100_000, deposits: [{ amountNgn: 100_000, paymentMethod: 'pos' }] },
  };
}

/**
 * Settles the account alone, with total and paid equal. The discharge itself, status included, has
 * to come in the stay that is passed in.
 */
const gone = (admission: Admission): Admission => ({
  ...admission,
  account: { total: 94_000, paid: 94_000, deposits: [], isFinalized: true },
});

/** "adm-1" to "adm-5"; the last has gone home. */
export const admissions = kept((world): Admission[] => {
  // The number sets both the id and the age of the stay: "adm-1" was admitted two days ago,
  // "adm-5" six. The ward is the part of the bed's id before the dash, so "HDU-1" gives "HDU".
  // `more` comes last and overrides the rest; being a plain `object`, it also lets through keys
  // that `Stay` doesn't declare, such as `dischargedAt`.
  const admit = (number: number, patient: number, bedId: string, primaryDiagnosis: string, more: object = {}) =>
    newAdmission(world, {
      admissionId: `adm-${number}`,
      patientId: `pat-${patient}`,
      wardId: bedId.split('-')[0],
      bedId,
      primaryDiagnosis,
      admittedAt: daysAgo(number + 1),
      ...more,
    });
  const review = {
    requestId: 'review-1',
    status: 'pending',
    urgency: 'urgent',
    reason: 'Still overloaded on IV furosemide: cardiology advice, please.',
    requestedBy: { name: DOCTOR.authorName },
    createdAt: minutesAgo(35),
  };
  // "adm-3" and "adm-4" have empty `carerIds`, so they are nobody's own patients, while the others
  // keep the doctor and nurse that `newAdmission` sets. "adm-2" clears `secondaryDiagnoses`, which
  // would otherwise list the patient's conditions.
  return [
    pneumonia(admit(1, 1, 'MED-2', 'Community-acquired pneumonia', { expectedDischargeAt: dayIn(3) })),
    {
      ...admit(2, 7, 'HDU-1', 'Decompensated heart failure', { codeStatus: 'DNR', secondaryDiagnoses: [] }),
      vitals: [reading(0.5, 36.4, 118, '96/60', 26, 91), reading(3, 36.6, 108, '104/66', 22, 93)],
      doses: [dose(4, 'Furosemide, 40mg, IV, BD', 25)],
      reviews: [review],
    },
    {
      ...admit(3, 5, 'MED-5', 'Vaso-occlusive crisis', { carerIds: [] }),
      vitals: [reading(4, 37.1, 84, '118/74', 16, 98)],
    },
    admit(4, 8, 'SURG-3', 'Day 1 after repair of a perforated ulcer', {
      carerIds: [],
      codeStatus: 'limited_intervention',
    }),
    gone(
      admit(5, 14, 'MED-1', 'Severe malaria', {
        status: 'discharged',
        dischargedAt: daysAgo(1),
        dischargedByName: 'Dr. Adaeze Okonkwo',
        conditionAtDischarge: 'recovered',
        dischargeSummary: 'Three days of IV artesunate, then oral treatment. No fever for 48 hours.',
        followUpInstructions: 'Finish the tablets. Blood count in one week.',
        documentNumber: 'DS-1001',
      }),
    ),
  ];
});

/**
 * Takes `unknown` so that a value straight from a request can be passed. The comparison is strict:
 * only the exact string id matches.
 */
export const admissionOf = (world: World, id: unknown): Admission =>
  foundIn(admissions(world), ({ stay }) => stay.admissionId === id, 'Admission');
