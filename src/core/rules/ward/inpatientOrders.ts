/** What a ward may order besides medication. */
import { fieldsOf, listOf, text, type Loose } from '@/core/base/readers';

import { belongsToAdmission, type AdmissionIds } from './inpatientAdmission';
import { dots, labelOf, toDisplayText } from '../words';

export type InpatientOrderType = 'nursing' | 'lab' | 'imaging' | 'diet' | 'activity';

export const NURSING_ORDER_KINDS = [
  'vitals_check',
  'wound_care',
  'positioning',
  'fluid_monitoring',
  'blood_draw',
  'catheter_care',
  'diet_change',
  'activity',
  'other',
];

/**
 * Lengths are compared with `>`, so 2000 characters, or 20 entries, still pass. The messages below
 * spell these numbers out and have to change along with them.
 */
export const ORDER_LIMITS = { description: 2000, entry: 200, entries: 20 };

export interface InpatientOrderPayload {
  type: string;
  description: string;
  priority: string;
  /** For a nursing order. */
  orderType?: string;
  frequency?: string;
  assignedTo?: string;
  /** For a laboratory order. */
  tests?: string[];
  /** For an imaging order. */
  studies?: string[];
}

/** As it is typed: tests and studies share one text. */
export type InpatientOrderForm = Record<
  'type' | 'description' | 'priority' | 'orderType' | 'frequency' | 'assignedTo' | 'entries',
  string
>;

const TYPES: Record<string, InpatientOrderType[]> = {
  doctor: ['nursing', 'lab', 'imaging', 'diet', 'activity'],
  nurse: ['nursing'],
};

/**
 * The role has to match a key exactly, so 'Doctor' finds nothing; an unknown role gets the empty
 * list, which `canAuthorInpatientOrders` reads as no.
 */
export const inpatientOrderTypesForRole = (role: unknown): InpatientOrderType[] => labelOf(TYPES, role, []);

export const canAuthorInpatientOrders = (role: unknown): boolean => inpatientOrderTypesForRole(role).length > 0;

export const inpatientOrderListKey = (order: Loose): string | null => text(order.orderId)?.trim() ?? null;

/**
 * An order without a readable id is kept out even when admission and facility match, since a list
 * would have no key for it.
 */
export const inpatientOrderBelongsToScope = (order: Loose, admission: AdmissionIds): boolean =>
  inpatientOrderListKey(order) !== null && belongsToAdmission(order, admission);

/** The parts of "CBC, U&E", which may also stand on lines of their own. */
export const splitEntries = (typed: string): string[] =>
  typed
    .split(/[,\r\n]/)
    .map((entry) => entry.trim())
    .filter(Boolean);

export function normalizeInpatientOrderPayload(form: InpatientOrderForm): InpatientOrderPayload {
  const { type, orderType, entries } = form;
  // `||` and not `??`, because an untouched priority field arrives as '' and must become 'routine'
  // as well.
  const order = { type, description: form.description.trim(), priority: form.priority || 'routine' };
  // Fields typed before the type was switched are left behind here: a lab order drops a frequency,
  // a diet order drops its entries.
  if (type === 'lab') return { ...order, tests: splitEntries(entries) };
  if (type === 'imaging') return { ...order, studies: splitEntries(entries) };
  if (type !== 'nursing') return order;
  // A blank frequency or assignee becomes undefined, and JSON leaves such keys out.
  return {
    ...order,
    orderType,
    frequency: form.frequency.trim() || undefined,
    assignedTo: form.assignedTo.trim() || undefined,
  };
}

/** The first thing that is wrong with it. */
export function validateInpatientOrderPayload(order: InpatientOrderPayload): string | null {
  // Expects a normalized order: a description of mere spaces is truthy and would pass untrimmed.
  // The defaults let types without these fields through the length checks.
  const { type, description, frequency = '', assignedTo = '', tests = [], studies = [] } = order;
  if (!description) return 'Order instructions are required';
  if (description.length > ORDER_LIMITS.description) return 'Order instructions must be 2,000 characters or fewer';
  if (frequency.length > ORDER_LIMITS.entry) return 'Frequency must be 200 characters or fewer';
  if (assignedTo.length > ORDER_LIMITS.entry) return 'Assignment must be 200 characters or fewer';
  if (type === 'lab') return faultOfEntries(tests, 'test');
  return type === 'imaging' ? faultOfEntries(studies, 'study') : null;
}

/**
 * Count comes before length, so 21 entries of which one is too long are reported as too many.
 */
function faultOfEntries(entries: string[], noun: string): string | null {
  if (!entries.length) return `Enter at least one ${noun}`;
  if (entries.length > ORDER_LIMITS.entries) return `Enter no more than 20 ${noun} entries`;
  const isTooLong = entries.some((entry) => entry.length > ORDER_LIMITS.entry);
  return isTooLong ? `Each ${noun} must be 200 characters or fewer` : null;
}

/**
 * Reads a stored order, whose details may lack any field; `dots` skips the missing parts. A
 * nursing order of kind 'wound_care' and frequency 'Daily' reads "wound care · Daily".
 */
export function inpatientOrderDetailText({ type, details }: Loose): string {
  const { orderType, frequency, tests, studies } = fieldsOf(details);
  if (type === 'nursing') return dots(text(orderType)?.replaceAll('_', ' '), text(frequency));
  if (type === 'lab') return dots('Lab', namesOfTests(tests));
  if (type === 'imaging') return dots('Imaging', toDisplayText(studies));
  return text(type) ?? '';
}

/**
 * A test may be a plain text or a record with `name` or `testName`; one that yields no text is
 * dropped, so no stray comma appears.
 */
export const namesOfTests = (tests: unknown): string =>
  listOf(tests)
    .map((test) => text(test, fieldsOf(test).name, fieldsOf(test).testName))
    .filter(Boolean)
    .join(', ');
