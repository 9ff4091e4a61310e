/*
 * Holds the visits that the server starts with, grouped by how far each has come: waiting, with a
 * doctor, at the desk, over, or in a private practice. Each seed gives only what differs from the
 * defaults, and the groups are joined into VISIT_SEEDS. The visits module turns that list into
 * full records: it reads ago as minutes to work out the times, looks up doctor as an account name,
 * and copies the rest over its defaults. Times are relative, so the queue looks fresh at whatever
 * hour the records are built.
 */
import { FACILITIES } from '../people';

/** A visit as far as it differs from a routine one that waits at the hospital. */
interface VisitSeed {
  /**
   * Must be unique and begin with "con", since the queue id is made from it: "con-4" becomes
   * "queue-4". Refill requests refer to con-20 and con-23 by these ids.
   */
  consultationId: string;
  patientId: string;
  /** Minutes since the patient came. */
  ago: number;
  /** The account that holds it. */
  doctor?: string;
  /**
   * "waiting" when left out. It also decides which times a visit gets: "intake" has no joinedAt,
   * "in_progress" gets a startedAt, and a closed one gets both a start and an end.
   */
  status?: string;
  /**
   * Marked as entered by the care team when the visit came in, unless the seed says otherwise, as
   * con-2 does with enteredBy "patient".
   */
  vitals?: Record<string, unknown>;
  /**
   * Lets a seed carry any other field of a visit, such as brief or walkInCode. The price of it is
   * that a misspelt field name passes the type check and ends up on the record.
   */
  [more: string]: unknown;
}

/**
 * In minutes, because ago is: 32 * DAY is a visit of 32 days ago.
 */
const DAY = 24 * 60;
const clinic = FACILITIES.clinic.id;
const central = FACILITIES.central.id;

/**
 * None of these names a doctor, and that is what keeps them in the line: a visit counts as waiting
 * only while it has no doctorId and is "waiting" or "holding". The rows are not in order of
 * arrival; con-3 has waited longest, at 64 minutes. A walkInCode makes a visit in person, and
 * without one it is a remote video visit. The last two wait at other facilities than the hospital,
 * which is the default.
 */
const WAITING: VisitSeed[] = [
  {
    consultationId: 'con-1',
    patientId: 'pat-1',
    ago: 12,
    walkInCode: 'A14',
    triageCategory: 'emergency',
    esiLevel: 2,
    reason: 'Chest pain since this morning',
    redFlags: ['Chest pain spreading to the left arm', 'Sweating at rest'],
    vitals: { bloodPressure: '168/102', heartRate: 108, temperature: 36.9, oxygenSaturation: 94, respiratoryRate: 22 },
    brief: {
      hpi: 'Pressing central chest pain for three hours that began while climbing stairs and has not eased with rest.',
      associatedSymptoms: ['Sweating', 'Nausea', 'Short of breath'],
      pertinentNegatives: ['No cough', 'No leg swelling'],
      medications: ['Amlodipine 10 mg', 'Metformin 500 mg'],
      familyHistory: ['Father died of a heart attack at 60'],
      socialHistory: 'Stopped smoking five years ago',
      nurseNotes: 'Pale and anxious. On oxygen in bay 2.',
      differentialDiagnosis: [
        { name: 'Acute coronary syndrome', likelihood: 'high', reasoning: 'Typical pain with three risk factors' },
        { name: 'Aortic dissection', likelihood: 'low' },
      ],
      suggestedPlan: {
        investigations: ['12-lead ECG', 'Troponin'],
        initialManagement: ['Aspirin 300 mg stat'],
        safetyNetting: ['Keep on the monitor'],
      },
    },
  },
  {
    consultationId: 'con-2',
    patientId: 'pat-2',
    ago: 27,
    triageCategory: 'urgent',
    esiLevel: 3,
    patientOnline: true,
    reason: 'Fever and headache for three days',
    vitals: { temperature: 38.9, heartRate: 102, enteredBy: 'patient' },
    brief: {
      hpi: 'Fever with chills every evening for three days, a frontal headache and a bitter taste.',
      associatedSymptoms: ['Chills', 'Joint pains', 'Poor appetite'],
      pertinentNegatives: ['No neck stiffness', 'No vomiting'],
      preTreatmentSelfMedication: ['Paracetamol 1 g, twice'],
      suggestedQuestions: ['Does she sleep under a treated net?'],
      differentialDiagnosis: [
        { name: 'Uncomplicated malaria', likelihood: 'high', reasoning: 'Evening fever with chills in the rains' },
        { name: 'Enteric fever', likelihood: 'moderate' },
      ],
      suggestedPlan: {
        investigations: ['Malaria rapid test', 'Full blood count'],
        initialManagement: ['Artemether-lumefantrine 80/480mg twice daily for 3 days'],
        safetyNetting: ['Come in at once if drowsy or vomiting'],
      },
    },
  },
  {
    consultationId: 'con-3',
    patientId: 'pat-3',
    ago: 64,
    patientOnline: false,
    reason: 'Wheeze at night, inhaler has run out',
    historyGaps: [
      { domain: 'hpi.severity', label: 'Symptom Severity', status: 'not_assessed' },
      { domain: 'familyHistory', label: 'Family History', status: 'unknown_by_patient' },
    ],
    brief: { hpi: 'Wakes with wheeze three nights a week since the harmattan began.', medications: ['Salbutamol'] },
  },
  {
    consultationId: 'con-4',
    patientId: 'pat-4',
    ago: 41,
    walkInCode: 'A09',
    labResultReady: true,
    results: [
      { testName: 'Potassium', value: 2.7, unit: 'mmol/L', referenceRange: '3.5-5.1', flag: 'critical' },
      { testName: 'White cells', value: 13.2, unit: '×10⁹/L', referenceRange: '4-11', flag: 'high' },
      { testName: 'Sodium', value: 137, unit: 'mmol/L', referenceRange: '135-145', flag: 'normal' },
    ],
    reason: 'Abdominal pain and loose stools',
    vitals: { bloodPressure: '122/78', heartRate: 88, temperature: 37.8 },
    brief: { hpi: 'Cramping pain and five loose stools a day for four days. Back from the laboratory.' },
  },
  {
    consultationId: 'con-5',
    patientId: 'pat-14',
    ago: 19,
    status: 'holding',
    heldReason: 'unreached',
    patientOnline: false,
    reason: 'Itchy rash on both arms',
  },
  { consultationId: 'con-12', patientId: 'pat-13', ago: 8, facilityId: clinic, walkInCode: 'H03', reason: 'Earache' },
  { consultationId: 'con-13', patientId: 'pat-16', ago: 33, facilityId: central, reason: 'Dizzy on standing' },
];

/**
 * Both are held by the account "doctor", so they are out of the waiting line. A visit in progress
 * is taken to have started 15 minutes after the patient came, so con-6, with 25, began ten minutes
 * ago. An ago below 15 would put its start in the future. An accepted one, such as con-7, has no
 * start yet.
 */
const WITH_A_DOCTOR: VisitSeed[] = [
  {
    consultationId: 'con-6',
    patientId: 'pat-15',
    ago: 25,
    doctor: 'doctor',
    status: 'in_progress',
    patientOnline: true,
    reason: 'Thirst and tiredness, sugar readings are high',
    vitals: { bloodPressure: '134/86', heartRate: 84, temperature: 36.7, weightKg: 81, bloodGlucose: 14.2 },
    brief: {
      hpi: 'Fasting readings of 11 to 15 mmol/L for two weeks. Has missed her evening tablets while travelling.',
      associatedSymptoms: ['Thirst', 'Passing urine at night'],
      medications: ['Metformin 500 mg'],
      differentialDiagnosis: [{ name: 'Poorly controlled type 2 diabetes', likelihood: 'high' }],
      suggestedPlan: {
        investigations: ['HbA1c', 'Urinalysis'],
        initialManagement: ['Metformin 1000mg twice daily for 30 days'],
        safetyNetting: ['Return if vomiting or drowsy'],
      },
    },
  },
  {
    consultationId: 'con-7',
    patientId: 'pat-8',
    ago: 15,
    doctor: 'doctor',
    status: 'accepted',
    walkInCode: 'A12',
    reason: 'Burning stomach pain after meals',
    vitals: { bloodPressure: '128/82', heartRate: 76, temperature: 36.6 },
  },
];

/**
 * Walk-ins whose intake is not complete. With the status "intake" and a walkInCode, the board
 * shows them as "waiting_vitals", and they have no joinedAt until they are sent to a doctor.
 */
const AT_THE_DESK: VisitSeed[] = [
  {
    consultationId: 'con-9',
    patientId: 'pat-6',
    ago: 6,
    status: 'intake',
    walkInCode: 'A15',
    reason: 'Cough and fever',
  },
  {
    consultationId: 'con-10',
    patientId: 'pat-9',
    ago: 14,
    status: 'intake',
    walkInCode: 'A16',
    triageCategory: 'urgent',
    reason: 'Lower abdominal pain',
  },
  {
    consultationId: 'con-11',
    patientId: 'pat-5',
    ago: 4,
    facilityId: clinic,
    status: 'intake',
    walkInCode: 'H04',
    reason: 'Pain in both knees',
  },
];

/**
 * A completed visit held by the account "doctor". Its start is set 15 minutes after arrival and
 * its end 35 minutes after, so ago should be at least 35: con-8, with 95, began 80 minutes ago and
 * ended 60 minutes ago.
 */
const past = (id: number, patientId: string, ago: number, reason: string, diagnosis: string): VisitSeed => ({
  consultationId: `con-${id}`,
  patientId,
  ago,
  doctor: 'doctor',
  status: 'completed',
  reason,
  diagnosis,
});

/**
 * Each spreads past first and adds its own fields after it. Several belong to patients who also
 * have a visit today, pat-1, pat-3 and pat-15 among them, so those patients have a history to
 * open.
 */
const OVER: VisitSeed[] = [
  {
    ...past(8, 'pat-16', 95, 'Blood pressure review', 'Essential hypertension'),
    notes: 'Well on treatment. Continue amlodipine and review in three months.',
    vitals: { bloodPressure: '138/86', heartRate: 72, weightKg: 84 },
  },
  {
    ...past(20, 'pat-1', 32 * DAY, 'Blood pressure and sugar review', 'Hypertension with type 2 diabetes'),
    icd10Codes: ['I10', 'E11.9'],
    soapNote: {
      subjective: 'Takes his tablets on most days. No chest pain.',
      objective: 'BP 152/94. Feet intact.',
      assessment: 'Blood pressure above target.',
      plan: 'Raise amlodipine to 10 mg. Review in a month.',
    },
    vitals: { bloodPressure: '152/94', heartRate: 80, temperature: 36.6, weightKg: 88 },
  },
  {
    ...past(21, 'pat-1', 124 * DAY, 'Headaches in the morning', 'Essential hypertension'),
    notes: 'Started on amlodipine 5 mg. Advised on salt and daily walks.',
    vitals: { bloodPressure: '160/98', heartRate: 84, temperature: 36.8, weightKg: 90 },
  },
  {
    ...past(22, 'pat-15', 58 * DAY, 'Diabetes review', 'Type 2 diabetes'),
    notes: 'HbA1c 7.4%. Continue metformin.',
    vitals: { bloodPressure: '128/80', heartRate: 78, weightKg: 79, bloodGlucose: 7.8 },
  },
  {
    ...past(23, 'pat-3', 3 * DAY, 'Wheeze after a cold', 'Mild asthma exacerbation'),
    notes: 'Inhaler technique checked.',
  },
];

/**
 * Has to be spread after past, whose doctor it replaces. The facilityName given here wins over the
 * one that would be looked up by id among the facilities.
 */
const inPractice = {
  doctor: 'practice-doctor',
  facilityId: 'practice-1',
  facilityName: 'Adeleke Family Practice',
  servicePrice: 15_000,
};

/**
 * The first two are over. The last is accepted and held by the practice's doctor, so it has
 * neither a start nor an end.
 */
const IN_PRACTICE: VisitSeed[] = [
  { ...past(30, 'pat-16', 21 * DAY, 'Blood pressure review', 'Essential hypertension'), ...inPractice },
  { ...past(31, 'pat-9', 9 * DAY, 'Sore throat', 'Acute tonsillitis'), ...inPractice },
  {
    consultationId: 'con-32',
    patientId: 'pat-7',
    ago: 50,
    status: 'accepted',
    reason: 'Swollen ankles',
    ...inPractice,
  },
];

/**
 * The order here becomes the order of the visits list. It need not follow time, because a
 * patient's history is sorted by createdAt when it is asked for.
 */
export const VISIT_SEEDS = [...WAITING, ...WITH_A_DOCTOR, ...AT_THE_DESK, ...OVER, ...IN_PRACTICE];
