import { fieldsOf, given, isRecord, present, type Loose } from '@/core/base/readers';

import { toDisplayText } from '../words';

export interface BiomarkerFinding {
  name: string;
  value: string | number;
  /** Without one, `value` says how far the laboratory is. */
  hasValue: boolean;
  unit?: string;
  referenceRange?: string;
  /** "normal" also stands for a flag that isn't understood: look at `flag` before calling a result normal. */
  status: 'critical' | 'high' | 'low' | 'normal';
  /** As the laboratory wrote it. */
  flag?: string;
}

const RESULT_LISTS = ['findings', 'results', 'biomarkers', 'postConsultResults', 'labOrders', 'tests'];

/** A consultation's results as one flat list, wherever it keeps them. */
export function extractBiomarkerFindings(consultation: unknown, explicit?: unknown): BiomarkerFinding[] {
  const lists = [explicit, ...RESULT_LISTS.map((name) => testsOf(fieldsOf(consultation)[name]))];
  return normalizeRawFindings(lists.find(hasItems) ?? []);
}

const hasItems = (value: unknown): value is unknown[] => Array.isArray(value) && value.length > 0;

/** An order stands for its tests, or for itself when it lists none. */
const testsOf = (orders: unknown): unknown[] =>
  (hasItems(orders) ? orders : []).filter(isRecord).flatMap((order) => {
    const tests = given(order.tests, order.biomarkers, order.results, order.findings);
    return hasItems(tests) ? tests : [order];
  });

export const normalizeRawFindings = (items: readonly unknown[]): BiomarkerFinding[] =>
  items.map((item) =>
    isRecord(item) ? readFinding(item) : { name: toDisplayText(item), value: '', hasValue: false, status: 'normal' },
  );

function readFinding(item: Loose): BiomarkerFinding {
  const name = toDisplayText(given(item.name, item.testName, item.title, item.label)) || 'Diagnostic Test';
  const value = present(item.value, item.result, item.findings);
  const hasValue = !!toDisplayText(value).trim();
  const isAwaited = [item.status, item.flag].some((word) => AWAITED.test(toDisplayText(word).trim()));
  // Some laboratories say in one field how the value stands, and in another how far their work is.
  const words = [item.flag, verdictIn(item.interpretation), item.status]
    .map(toDisplayText)
    .filter((word) => !PROGRESS.test(word));
  const found = words.map((word) => statusOf(word.toLowerCase(), name));
  const status = SEVERITY.find((one) => found.includes(one)) ?? 'normal';
  const isMarked = item.isCritical === true || item.critical === true;
  return {
    name,
    value: typeof value === 'number' ? value : hasValue ? toDisplayText(value) : isAwaited ? 'Pending' : 'Completed',
    hasValue,
    unit: toDisplayText(given(item.unit)),
    referenceRange: toDisplayText(given(item.referenceRange, item.normalRange)) || undefined,
    status: isMarked ? 'critical' : status,
    flag: words[found.indexOf(status)],
  };
}

/** A comment stands with every result of its order: "severe anaemia" says nothing about the white cells. */
const verdictIn = (interpretation: unknown) =>
  /^\S+( (low|high|value|normal|range))*\W*$/i.test(toDisplayText(interpretation).trim()) ? interpretation : undefined;

const PROGRESS =
  /^(|final(ized)?|complete(d)?|done|resulted|reported|released|verified|approved|reviewed|corrected|amended|preliminary|partial|pending|processing|in.progress)$/i;

const AWAITED = /^(pending|processing|in.progress)$/i;

const SEVERITY = ['critical', 'high', 'low'] as const;

/** "Critical low" and "critically high" are critical; "not critical" says nothing. */
function statusOf(flag: string, name: string): BiomarkerFinding['status'] {
  const says = (...words: string[]) => flag.split(/[^a-z+]+/).some((word) => words.includes(word));
  if (says('not', 'non', 'no')) return 'normal';
  if (says('critical', 'critically', 'panic', 'severe', 'danger', 'alert', 'hh', 'll')) return 'critical';
  if (says('high', 'elevated', 'above', 'h')) return 'high';
  if (says('low', 'decreased', 'below', 'l')) return 'low';
  return ['positive', 'pos', '+'].includes(flag) && /malaria|hiv|covid|antigen/i.test(name) ? 'critical' : 'normal';
}
