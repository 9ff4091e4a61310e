import { fieldsOf, listOf, present, text, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { resolveDiagnosticOrderDebtorId, resolveDiagnosticOrderDue } from '@/core/rules/lab/diagnosticBilling';
import { naira } from '@/core/rules/money';
import { statusIn } from '@/core/rules/statusIn';
import { dots, firstStr } from '@/core/rules/words';

/** Rapid tests that a doctor has ordered during a consultation. */
export interface DiagnosticOrder {
  id: string;
  status: string;
  patientName?: string;
  tests: { key: string; name: string }[];
  testNames: string;
  note?: string;
  /** The server's own flag; `isStat` also heeds the note, in which the ordering screen says it. */
  isUrgent: boolean;
  isStat: boolean;
  isTransferred: boolean;
  needsPartner: boolean;
  createdAt?: number;
  performerFacilityId?: string;
  /** The bill in a line, once there is one. */
  bill?: string;
  due: number;
  mayDefer: boolean;
  hasDebtor: boolean;
}

export const readDiagnosticOrders = (answer: unknown): DiagnosticOrder[] =>
  rowsOf(answer, readDiagnosticOrder).filter(({ id, status }) => id && status !== 'cancelled');

function readDiagnosticOrder(order: Loose): DiagnosticOrder {
  const { amount, paymentMethod, creditDeferred } = fieldsOf(order.billing);
  const status = text(order.status) ?? '';
  const note = text(order.note);
  const due = resolveDiagnosticOrderDue(order);
  const tests = rowsOf(order.tests, ({ key, name }) => ({ key: wordOf(key), name: firstStr(name, key) ?? 'Test' }));
  const paid = text(paymentMethod) ? `paid (${paymentMethod})` : 'awaiting payment';
  return {
    id: wordOf(order.orderId),
    status,
    patientName: firstStr(order.patientName),
    tests,
    testNames: tests.map(({ name }) => name).join(', '),
    note,
    isUrgent: order.urgent === true,
    isStat: order.urgent === true || Boolean(note?.includes('STAT')),
    isTransferred: listOf(order.transferHistory).length > 0 || status === 'transferred',
    needsPartner: order.canPerformAllOnSite === false,
    createdAt: timeOf(order.createdAt),
    performerFacilityId: text(order.performerFacilityId),
    bill:
      present(amount) === undefined
        ? undefined
        : dots(naira(amount), hasBalance({ status }) ? `balance ${naira(due)}` : paid),
    due,
    mayDefer: status !== 'credit_approved' && creditDeferred !== true,
    hasDebtor: resolveDiagnosticOrderDebtorId(order) !== null,
  };
}

export const hasBalance = statusIn('partially_paid', 'credit_approved');
/** Nothing has been paid yet, so it can still be cancelled. */
export const PENDING = ['requested', 'awaiting_payment'];
export const isPending = statusIn(...PENDING);
/** Also while the bench is at it: the server may move the order on while results are typed. */
export const IN_PROGRESS = ['paid', 'credit_approved', 'partially_paid', 'sample_collected', 'processing'];
export const takesResults = statusIn(...IN_PROGRESS);
export const takesPayment = (order: DiagnosticOrder) =>
  statusIn('awaiting_payment', 'partially_paid')(order) || (order.status === 'credit_approved' && order.due > 0);

export const WORKLIST_TABS: { value: string; label: string; holds: (order: DiagnosticOrder) => boolean }[] = [
  { value: 'all', label: 'All', holds: () => true },
  { value: 'pending', label: 'Pending', holds: isPending },
  { value: 'in_progress', label: 'In Progress', holds: takesResults },
  { value: 'completed', label: 'Completed', holds: statusIn('completed') },
  { value: 'transferred', label: 'Transferred', holds: (order) => order.isTransferred || order.status === 'referred' },
];

export const ordersUnder = (tab: string, orders: DiagnosticOrder[]): DiagnosticOrder[] =>
  WORKLIST_TABS.flatMap(({ value, holds }) => (value === tab ? orders.filter(holds) : []));
