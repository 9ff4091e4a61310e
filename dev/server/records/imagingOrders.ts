/** The imaging centre's catalogue, its orders and their reports. */
import { foundIn, OWN_ORIGIN } from '../api';
import { accountNamed, FACILITIES } from '../people';
import { kept, type World } from '../world';
import { patientOf, patients } from './patients';
import { hoursAgo, minutesAgo, now } from './when';

/**
 * A study as an order lists it. The name is enough, since a missing price is looked up by name.
 */
export interface StudyLine {
  studyId?: string;
  name: string;
  modality?: string;
  bodyPart?: string;
  price?: number;
}

/**
 * A study in the catalogue, where the id is required.
 */
export interface Study extends StudyLine {
  studyId: string;
  duration?: number;
  prepInstructions?: string;
  contrastCapable?: boolean;
}

export interface ImagingOrder {
  orderId: string;
  radiologyOrderNumber: string;
  /** Empty while the order waits for a centre to claim it with its PIN. */
  radiologyCenterId: string;
  transferPin?: string;
  accessionNumber?: string;
  consultationId?: string;
  doctorId?: string;
  patientId?: string;
  patientName: string;
  patientPhone?: string;
  allergies?: string[];
  studies: StudyLine[];
  priority: string;
  status: string;
  workflowStage?: string;
  scheduledAt?: string;
  clinicalIndication?: string;
  referringPhysicianNotes?: string;
  referringDoctor?: { name?: string; clinic?: string; phone?: string; commissionRatePct?: number };
  contrastRequired?: boolean;
  clinicalSafety?: object;
  prepChecklist?: unknown;
  resultId?: string;
  /**
   * Repeats the `reportStatus` of the result that `resultId` points to. Change both together, or
   * the order and its report disagree.
   */
  reportStatus?: string;
  assignedTo?: string;
  /**
   * In naira, set when the order is made. It doesn't follow later changes to the catalogue's
   * prices.
   */
  totalCost: number;
  amountPaid: number;
  paymentStatus: string;
  paymentEntries: { paymentId: string; method: string; amount: number; deferredAmount?: number }[];
  debtorId?: string;
  sharedBillUrl?: string;
  createdAt: string;
}

export interface ImagingResult {
  resultId: string;
  orderId: string;
  consultationId?: string;
  patientId?: string;
  studyName: string;
  modality?: string;
  technique?: string;
  findings?: string;
  impression?: string;
  recommendation?: string;
  criticality: string;
  /**
   * "preliminary" keeps a report out of `releasedImagingResults`.
   */
  reportStatus: string;
  standardizedScore?: string;
  standardizedScoreSystem?: string;
  qrToken?: string;
  providerComment?: string;
  acknowledgedAt?: string;
  images: { fileId: string; url: string; isDicom: boolean; caption?: string }[];
  createdAt: string;
}

/**
 * The studies are all that an order must have; `imagingOrder` fills in the rest.
 */
export type NewImagingOrder = Pick<ImagingOrder, 'studies'> & Partial<ImagingOrder>;

/**
 * The order matters to the seeds below, which pick a study by its place: 2 is "study-2".
 */
export const studies = kept((): Study[] => [
  { studyId: 'study-1', name: 'Chest X-Ray', modality: 'xray', bodyPart: 'Chest', price: 8000, duration: 15 },
  {
    studyId: 'study-2',
    name: 'Abdominopelvic Ultrasound',
    modality: 'ultrasound',
    bodyPart: 'Abdomen / Pelvis',
    price: 12_000,
    duration: 30,
    prepInstructions: 'Fast for 6 hours; come with a full bladder',
  },
  {
    studyId: 'study-3',
    name: 'CT Brain',
    modality: 'ct',
    bodyPart: 'Head',
    price: 65_000,
    duration: 30,
    contrastCapable: true,
  },
  { studyId: 'study-4', name: 'MRI Lumbar Spine', modality: 'mri', bodyPart: 'Spine', price: 120_000, duration: 45 },
  { studyId: 'study-5', name: 'Screening Mammogram', modality: 'mammography', bodyPart: 'Breasts', price: 25_000 },
]);

/**
 * Completes an order from what was asked, for the seeds and for new orders alike. Defaults come
 * first, then `asked`, then the allergies, which have to come last because they join both sources.
 */
function imagingOrder(world: World, number: number, asked: NewImagingOrder): ImagingOrder {
  // Searches the list so that an order without a known patient still goes through, with an empty
  // name unless `asked` brings one.
  const patient = patients(world).find(({ patientId }) => patientId === asked.patientId);
  // The line's own price comes first, then the catalogue's price for that exact name, then 0. A
  // price of 0 on the line is kept, because `??` passes over missing values alone.
  const priceOf = ({ name, price }: StudyLine) => price ?? studies(world).find((one) => one.name === name)?.price ?? 0;
  const totalCost = asked.studies.reduce((sum, study) => sum + priceOf(study), 0);
  // An order that arrives as "paid" gets its full cost as one payment. The MRI below has a cost of
  // 120,000, the same amount paid, and one entry "img-pay-3".
  const isPaid = asked.paymentStatus === 'paid';
  return {
    orderId: `img-${number}`,
    radiologyOrderNumber: `RAD-2026-${String(number).padStart(4, '0')}`,
    radiologyCenterId: FACILITIES.imaging.id,
    patientName: patient?.name ?? '',
    patientPhone: patient?.phone,
    priority: 'routine',
    status: 'pending',
    totalCost,
    amountPaid: isPaid ? totalCost : 0,
    paymentStatus: 'pending',
    paymentEntries: isPaid ? [{ paymentId: `img-pay-${number}`, method: 'pos', amount: totalCost }] : [],
    createdAt: now(),
    ...asked,
    allergies: [...new Set([...(patient?.allergies ?? []), ...(asked.allergies ?? [])])],
  };
}

/** "img-1" to "img-6": one at each step, and one that waits to be claimed with the PIN 730164. */
export const imagingOrders = kept((world) => {
  // The slice gives a list of one study, counted from 1, so 3 picks the CT. The line is the
  // catalogue's own object, so a change to it would change the catalogue.
  const of = (patientId: string, study: number, clinicalIndication: string, createdAt: string) => ({
    patientId: patientOf(world, patientId).patientId,
    doctorId: accountNamed('doctor').user.userId,
    studies: studies(world).slice(study - 1, study),
    clinicalIndication,
    createdAt,
  });
  const referringDoctor = { name: 'Dr. Kelechi Nwankwo', clinic: FACILITIES.clinic.name, commissionRatePct: 10 };
  // The place in this list gives the id. The reports below name "img-4" and "img-5", and those two
  // orders name their results, so inserting or moving a seed breaks the links. A negative count of
  // hours lies ahead: the scheduled scan is twenty hours from now.
  const seeds: NewImagingOrder[] = [
    { ...of('pat-8', 2, 'Epigastric pain for three weeks', minutesAgo(40)), referringDoctor },
    {
      ...of('pat-1', 3, 'Sudden left-sided weakness', minutesAgo(15)),
      priority: 'stat',
      contrastRequired: true,
      referringPhysicianNotes: 'Last seen well at 07:30. On metformin.',
      clinicalSafety: { contrastAllergyChecked: true, serumCreatinineMgDl: 1.1, egfr: 74, consentObtained: true },
    },
    {
      ...of('pat-4', 4, 'Low back pain with sciatica', hoursAgo(20)),
      status: 'scheduled',
      scheduledAt: hoursAgo(-20),
      paymentStatus: 'paid',
    },
    {
      ...of('pat-7', 1, 'Breathless when lying flat', hoursAgo(2)),
      priority: 'urgent',
      status: 'in_progress',
      workflowStage: 'procedure_complete',
      accessionNumber: 'A260004',
      paymentStatus: 'paid',
      resultId: 'rad-result-4',
      reportStatus: 'preliminary',
    },
    {
      ...of('pat-15', 5, 'Screening', hoursAgo(28)),
      referringDoctor,
      status: 'completed',
      workflowStage: 'results_forwarded',
      accessionNumber: 'A260005',
      paymentStatus: 'paid',
      resultId: 'rad-result-5',
      reportStatus: 'final',
    },
    { ...of('pat-14', 1, 'Cough for a month', hoursAgo(1)), radiologyCenterId: '', transferPin: '730164' },
  ];
  return seeds.map((seed, place) => imagingOrder(world, place + 1, seed));
});

export const scanUrl = (sketch: 'chest' | 'breast', format: 'png' | 'dcm') =>
  `${OWN_ORIGIN}/api/v1/files/scans/${sketch}.${format}`;

/** Reports, released or not: a doctor who isn't the radiologist sees `releasedImagingResults` alone. */
export const imagingResults = kept((): ImagingResult[] => [
  {
    resultId: 'rad-result-4',
    orderId: 'img-4',
    patientId: 'pat-7',
    studyName: 'Chest X-Ray',
    modality: 'xray',
    technique: 'PA and lateral views',
    findings: 'Enlarged cardiac silhouette, upper lobe diversion and small bilateral effusions.',
    impression: 'Cardiomegaly with pulmonary oedema.',
    recommendation: 'Echocardiography',
    criticality: 'critical',
    reportStatus: 'preliminary',
    images: [
      { fileId: 'scan-1', url: scanUrl('chest', 'png'), isDicom: false, caption: 'PA view' },
      { fileId: 'scan-2', url: scanUrl('chest', 'dcm'), isDicom: true },
    ],
    createdAt: minutesAgo(50),
  },
  {
    resultId: 'rad-result-5',
    orderId: 'img-5',
    patientId: 'pat-15',
    studyName: 'Screening Mammogram',
    modality: 'mammography',
    technique: 'CC and MLO views of both breasts',
    findings: 'Scattered fibroglandular tissue. No mass or suspicious calcification.',
    impression: 'No evidence of malignancy.',
    recommendation: 'Screening again in two years',
    criticality: 'routine',
    reportStatus: 'final',
    standardizedScore: '1',
    standardizedScoreSystem: 'BI-RADS',
    qrToken: 'qr-rad-result-5',
    images: [{ fileId: 'scan-3', url: scanUrl('breast', 'png'), isDicom: false, caption: 'Left CC view' }],
    createdAt: hoursAgo(25),
  },
]);

/**
 * Whatever isn't "preliminary" counts as released, so a new status for unreleased reports would
 * have to be excluded here as well.
 */
export const releasedImagingResults = (world: World): ImagingResult[] =>
  imagingResults(world).filter(({ reportStatus }) => reportStatus !== 'preliminary');

/** Goes to the stand-in's centre unless `radiologyCenterId` says otherwise. */
export function addImagingOrder(world: World, asked: NewImagingOrder): ImagingOrder {
  // The next number is the length of the list plus one, so the first order after the six seeds is
  // "img-7". This holds as long as orders aren't removed; otherwise an id could come up twice.
  const order = imagingOrder(world, imagingOrders(world).length + 1, asked);
  // Newest in front. The stored object is returned, so the caller can go on to add payments or a
  // schedule to it.
  imagingOrders(world).unshift(order);
  return order;
}

export const imagingOrderOf = (world: World, id: unknown): ImagingOrder =>
  foundIn(imagingOrders(world), ({ orderId }) => orderId === id, 'Imaging order');

/**
 * Finds preliminary reports too. For a reader who may see released ones alone, search
 * `releasedImagingResults` instead.
 */
export const imagingResultOf = (world: World, id: unknown): ImagingResult =>
  foundIn(imagingResults(world), ({ resultId }) => resultId === id, 'Report');
