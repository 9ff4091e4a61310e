import { knownOf } from '@/components/queue/brief/clinicalText';
import type { RadiologyClinicalSafety } from '@/core/api/endpoints/radiology';
import { fieldsOf, isRecord, present, text, type Loose } from '@/core/base/readers';
import { recordsOf, rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { naira } from '@/core/rules/money';
import { finiteNumber, round2 } from '@/core/rules/numbers';
import { statusIn } from '@/core/rules/statusIn';
import { firstStr, inWords } from '@/core/rules/words';

export interface RadiologyPrepItem {
  item: string;
  status: string;
  /** The item as it came, which goes back whole when the checklist is saved. */
  sent: Loose;
}

export type RadiologyOrder = ReturnType<typeof readRadiologyOrder>;

/** One imaging order of a centre. Amounts are in naira. */
export function readRadiologyOrder(answer: unknown) {
  const order = fieldsOf(answer);
  const totalCost = finiteNumber(order.totalCost) ?? undefined;
  const amountPaid = finiteNumber(order.amountPaid) ?? undefined;
  const prep = recordsOf(order.prepChecklist);
  return {
    id: wordOf(order.orderId, order.id),
    centerId: text(order.radiologyCenterId),
    orderNumber: firstStr(order.radiologyOrderNumber),
    accessionNumber: firstStr(order.accessionNumber),
    patientName: firstStr(order.patientName),
    patientPhone: firstStr(order.patientPhone),
    doctorId: firstStr(order.doctorId),
    createdAt: timeOf(order.createdAt),
    scheduledAt: timeOf(order.scheduledAt),
    priority: text(order.priority) ?? 'routine',
    status: text(order.status) ?? '',
    workflowStage: inWords(text(order.workflowStage) ?? ''),
    clinicalIndication: firstStr(order.clinicalIndication),
    referringNotes: firstStr(order.referringPhysicianNotes),
    needsContrast: order.contrastRequired === true,
    isPregnant: order.pregnancyStatus === 'pregnant',
    allergies: firstStr(order.allergies),
    safety: isRecord(order.clinicalSafety) ? safetyLines(order.clinicalSafety) : undefined,
    safetyFlags: safetyFlagsOf(fieldsOf(order.clinicalSafety)),
    studies: rowsOf(order.studies, readStudyLine),
    prep: (prep.length ? prep : DEFAULT_PREP).map(readPrepItem),
    resultId: wordOf(order.resultId),
    reportStatus: text(order.reportStatus),
    totalCost,
    amountPaid,
    balance: Math.max(0, round2(present(order.balanceDue, (totalCost ?? 0) - (amountPaid ?? 0)))),
    paymentStatus: text(order.paymentStatus),
    payments: rowsOf(order.paymentEntries, paymentLine),
    hasDebtor: Boolean(order.debtorId),
    sharedBillUrl: text(order.sharedBillUrl),
  };
}

export const OPEN_STATUSES = ['pending', 'scheduled', 'in_progress'];
export const isOpen = statusIn(...OPEN_STATUSES);
export const isReleased = (reportStatus = ''): boolean => ['final', 'amended'].includes(reportStatus);
export const isSettled = (paymentStatus = '') => ['paid', 'completed'].includes(paymentStatus);
export const orderHref = (orderId: string) => `/imaging/${encodeURIComponent(orderId)}` as const;

const SAFETY_FLAGS: [flag: keyof RadiologyClinicalSafety, name: string][] = [
  ['metallicImplants', 'Metallic implants / pacemaker'],
  ['pregnancyPossible', 'Pregnancy possible'],
  ['contrastAllergy', 'Prior contrast allergy'],
  ['renalImpairment', 'Renal impairment / eGFR < 45'],
];

/** The doctor's form has a switch for each; the centre's has the findings that raise them. */
function safetyFlagsOf(safety: Loose): string[] {
  const isImpaired = (finiteNumber(safety.egfr) ?? Infinity) < 45;
  const raised = SAFETY_FLAGS.filter(([flag]) => safety[flag] === true || (flag === 'renalImpairment' && isImpaired));
  // In its own words: a desk may just as well have written "No previous reaction".
  const details = knownOf([firstStr(safety.contrastAllergyDetails) ?? '']);
  return [...raised.map(([, name]) => name), ...details.map((text) => `Contrast allergy: ${text}`)];
}

const DEFAULT_PREP = [
  'Verify patient identity & clinical indication',
  'Screen LMP / pregnancy & contrast allergy',
  'Confirm eGFR / creatinine & informed consent',
].map((item): Loose => ({ item, status: 'pending' }));

const readPrepItem = (sent: Loose): RadiologyPrepItem => ({
  item: firstStr(sent.item) ?? 'Preparation step',
  status: text(sent.status) ?? 'pending',
  sent,
});

const readStudyLine = ({ name, modality, bodyPart, price }: Loose) => ({
  name: firstStr(name),
  modality: text(modality),
  bodyPart: firstStr(bodyPart),
  price: round2(price),
});

function safetyLines(safety: Loose): string[] {
  const answer = (flag: unknown, detail?: string) => `${flag === true ? 'Yes' : 'No'}${detail ? ` (${detail})` : ''}`;
  const lmp = firstStr(safety.lmpDate);
  const creatinine = firstStr(safety.serumCreatinineMgDl);
  const egfr = firstStr(safety.egfr);
  return [
    `Pregnancy checked: ${answer(safety.pregnancyChecked, lmp && `LMP ${lmp}`)}`,
    `Contrast allergy screened: ${answer(safety.contrastAllergyChecked, firstStr(safety.contrastAllergyDetails))}`,
    ...(creatinine || egfr ? [`Renal: Cr ${creatinine ?? '—'} mg/dL · eGFR ${egfr ?? '—'}`] : []),
    `Informed consent obtained: ${answer(safety.consentObtained)}`,
  ];
}

function paymentLine({ method, amount, deferredAmount }: Loose): string {
  const deferred = round2(deferredAmount) ? ` (deferred ${naira(deferredAmount)})` : '';
  return `• ${(text(method) ?? 'payment').toUpperCase()} — ${naira(amount)}${deferred}`;
}
