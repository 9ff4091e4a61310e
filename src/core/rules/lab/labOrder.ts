import { fieldsOf, isRecord, listOf, present, text, type Loose } from '@/core/base/readers';

import { evaluateLabGate1Clearance, isBilledHere, type LabGateClearance } from './labGate';
import { countOf } from '../answers';
import { isSafeExternalHttpUrl } from '../links';
import { round2 } from '../numbers';
import { formatPrinterlessTubeCode, knownLabContainer } from './specimens';
import { statusIn } from '../statusIn';
import { toDate } from '../time';
import { firstStr } from '../words';

/** One order of a laboratory. Amounts are in naira, times in epoch milliseconds. */
export interface LabOrder {
  /** Empty where the server names none: nothing can be done to such an order. */
  id: string;
  orderNumber?: string;
  entityVersion?: number;
  patientId?: string;
  patientName?: string;
  patientPhone?: string;
  doctorId?: string;
  testSummary: string;
  /** One for each row of the result form. */
  testNames: string[];
  /** As the bill names them. */
  billedTests: string;
  /** The letter of the one container that all tests ask for; empty where they differ, or a name doesn't say. */
  container: string;
  priority?: string;
  isCritical: boolean;
  /** In lower case, for rules; `statusText` is as the server wrote it, if it did. */
  status: string;
  statusText?: string;
  total: number;
  balanceDue?: number;
  gate: LabGateClearance;
  /** The specimen may be drawn, and the bill is still to be paid at this laboratory's desk. */
  isOwed: boolean;
  clientAccountId?: string;
  sharedBillUrl?: string;
  creditReportReleaseMode?: string;
  accession?: string;
  /** As they are written on the tube; empty where there is none. The tube's own, or the one that it is to get. */
  tubeCode: string;
  drawnTubeCode: string;
  pendingRedrawCode: string;
  checkPair?: string;
  externalStickerCode?: string;
  /** The tube in hand: a redraw takes the place of the first. */
  specimenKey: string;
  rejection?: string;
  resultId?: string;
  isQcApproved: boolean;
  deltaWarnings: string[];
  /** Of the result report. */
  printCount: number;
  isHandedOut: boolean;
  createdAt?: number;
  releasedAt?: number;
}

export const readLabOrders = (answer: unknown): LabOrder[] =>
  listOf(answer, 'data', 'queue', 'items').filter(isRecord).map(readLabOrder);

export function readLabOrder(answer: unknown): LabOrder {
  const order = fieldsOf(answer);
  const tests = listOf(order.tests);
  const balanceDue = present(order.balanceDueNgn);
  return {
    id: orderIdOf(order),
    orderNumber: firstStr(order.orderNumber),
    entityVersion: typeof order.entityVersion === 'number' ? order.entityVersion : undefined,
    patientId: firstStr(order.patientId),
    patientName: firstStr(order.patientName),
    patientPhone: firstStr(order.patientPhone),
    doctorId: firstStr(order.doctorId),
    testSummary: labTestSummary(order),
    testNames: tests.map((test) => nameOf(test, 'name', 'code') ?? 'Unknown test'),
    billedTests: namesOf(tests, 'name', 'testName', 'code'),
    container: containerOf(tests),
    priority: text(order.priority),
    isCritical: order.critical === true,
    status: labOrderStatus(order),
    statusText: text(order.status),
    total: round2(present(order.totalCost, order.totalPrice)),
    balanceDue: balanceDue === undefined ? undefined : round2(balanceDue),
    gate: evaluateLabGate1Clearance(order),
    isOwed: round2(balanceDue) > 0 && isBilledHere(order),
    clientAccountId: firstStr(order.clientAccountId),
    sharedBillUrl: isSafeExternalHttpUrl(order.sharedBillUrl) ? text(order.sharedBillUrl) : undefined,
    creditReportReleaseMode: text(order.creditReportReleaseMode),
    accession: firstStr(order.specimenNumber, order.specimenId),
    tubeCode: formatPrinterlessTubeCode(firstStr(order.handwrittenCode, order.pendingRedrawCode)),
    drawnTubeCode: formatPrinterlessTubeCode(firstStr(order.handwrittenCode)),
    pendingRedrawCode: formatPrinterlessTubeCode(firstStr(order.pendingRedrawCode)),
    checkPair: firstStr(order.checkPair),
    externalStickerCode: firstStr(order.externalStickerCode),
    specimenKey: latestSpecimenOf(order),
    rejection: rejectionOf(order),
    resultId: firstStr(order.resultId),
    isQcApproved: Boolean(order.qcApprovedAt),
    deltaWarnings: listOf(order.deltaWarnings).map((flag) => nameOf(flag, 'message', 'analyteCode') ?? 'Flagged'),
    printCount: countOf(order.printCount),
    isHandedOut: order.handoutStatus === 'handed_out',
    createdAt: toDate(order.createdAt)?.getTime(),
    releasedAt: (toDate(order.validatedAt) ?? toDate(!isRecord(order.updatedAt) && order.updatedAt))?.getTime(),
  };
}

export const orderIdOf = ({ orderId, id }: Loose): string => firstStr(orderId ?? id) ?? '';
export const labOrderStatus = ({ status }: Loose): string => text(status)?.toLowerCase() ?? 'pending';
export const labTestSummary = ({ tests }: Loose): string => namesOf(listOf(tests), 'name', 'code') || 'No tests listed';

const nameOf = (item: unknown, ...fields: string[]) =>
  text(item) ?? firstStr(...fields.map((field) => fieldsOf(item)[field]));

const namesOf = (items: unknown[], ...fields: string[]) =>
  items.flatMap((item) => nameOf(item, ...fields) ?? []).join(', ');

/** Potassium from the blood count's tube would be falsely, alarmingly high. */
function containerOf(tests: unknown[]): string {
  // A sample type may say no more than "Blood".
  const letterOf = (test: unknown) =>
    ['sampleType', 'testName', 'name', 'code'].map((field) => knownLabContainer(nameOf(test, field))).find(Boolean);
  const letters = tests.map(letterOf);
  return (new Set(letters).size === 1 && letters[0]) || '';
}

function latestSpecimenOf({ specimens }: Loose): string {
  const keys = listOf(specimens).flatMap((specimen) => text(fieldsOf(specimen).specimenKey) ?? []);
  const redraws = keys.filter((key) => key.startsWith('redraw'));
  return redraws.sort().at(-1) ?? keys[0] ?? 'primary';
}

function rejectionOf(order: Loose): string | undefined {
  const code = text(order.rejectionReasonCode);
  const reason = text(order.rejectionReason);
  if (labOrderStatus(order) !== 'sample_rejected' || !(code || reason)) return undefined;
  return `Rejected (${code ?? 'REJECTED'}): ${reason ?? ''}`;
}

export const patientNameOf = ({ patientName }: LabOrder): string => patientName ?? 'Walk-in patient';

export const LAB_DONE_STATUSES = ['completed', 'validated', 'released', 'cancelled', 'rejected'];
export const LAB_BENCH_STATUSES = ['processing', 'sample_collected', 'in_progress'];

export const isProcessed = statusIn(...LAB_DONE_STATUSES);
export const isIncoming = (order: LabOrder) => !isProcessed(order);
export const isOnBench = statusIn(...LAB_BENCH_STATUSES);
export const isReceivable = statusIn('pending', 'confirmed');
export const isCollectable = statusIn('pending', 'confirmed', 'processing', 'sample_rejected', 'awaiting_payment');
export const isRedraw = statusIn('sample_rejected');
export const isAwaitingValidation = statusIn('awaiting_validation');
export const isQcReviewable = (order: LabOrder) =>
  Boolean(order.resultId) && !order.isQcApproved && statusIn('qc_pending', 'awaiting_validation')(order);
export const isReleased = statusIn('validated', 'released', 'completed');
export const isReadyForHandout = (order: LabOrder) => isReleased(order) && !order.isHandedOut;
export const isUrgent = ({ priority = '', isCritical }: LabOrder) =>
  isCritical || ['stat', 'critical'].includes(priority.toLowerCase());
export const isUnpaid = ({ gate }: LabOrder) => !gate.cleared;
/** Nobody is asked to pay for what was cancelled. */
export const isPayable = (order: LabOrder) => (isUnpaid(order) || order.isOwed) && order.status !== 'cancelled';
