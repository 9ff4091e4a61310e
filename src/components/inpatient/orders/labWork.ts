import { fieldsOf, present, text, type Loose } from '@/core/base/readers';
import { countOf, recordsOf } from '@/core/rules/answers';
import { isOutsideRange, isWithinRange } from '@/core/rules/lab/referenceRange';
import { namesOfTests } from '@/core/rules/ward/inpatientOrders';
import { firstStr, toDisplayText } from '@/core/rules/words';

export type LabWork = ReturnType<typeof readLabWork>;
export type Finding = ReturnType<typeof readFinding>;

/** How far the laboratory has come with an order, and what it has found. */
export function readLabWork(order: Loose) {
  const details = fieldsOf(order.details);
  const result = fieldsOf(order.result);
  const findings = [details.findings, result.results].map(recordsOf).find((list) => list.length) ?? [];
  return {
    isCompleted: order.status === 'completed',
    specimenStatus: text(details.specimenStatus, order.specimenStatus),
    specimenNumber: firstStr(details.specimenNumber, order.specimenNumber),
    tests: namesOfTests([details.tests, order.tests].find(Array.isArray)),
    criticalCount: countOf(details.criticalFindingsCount),
    findings: findings.map(readFinding),
    enteredBy: firstStr(result.enteredBy),
    notes: text(result.notes),
  };
}

function readFinding(result: Loose) {
  const [min, max] = [firstStr(result.minRange), firstStr(result.maxRange)];
  const value = toDisplayText(present(result.value, result.resultValue) ?? 'Pending');
  const referenceRange = firstStr(result.referenceRange) ?? (min && max && `${min} - ${max}`);
  const told = result.isCritical === true ? 'critical' : text(result.status)?.trim().toLowerCase();
  const unit = text(result.unit);
  return {
    name: text(result.name, result.testName) ?? 'Investigation',
    /** With its unit. */
    value: [value, unit].filter(Boolean).join(' '),
    referenceRange,
    status: statusOf(value, told, referenceRange, unit),
  };
}

/**
 * Normal is only what the laboratory calls so, or what lies in its range; and never a result that isn't in. The
 * laboratory's form begins with "normal": what is outside its range may only have been left so.
 */
function statusOf(value: string, told: string | undefined, range: string | undefined, unit?: string): string {
  const isAwaited = ['', 'pending'].includes(value.trim().toLowerCase());
  if (isAwaited && (!told || told === 'normal')) return 'pending';
  if (told === 'normal' && isOutsideRange(value, range, unit)) return 'outside range';
  return told ?? (isWithinRange(value, range, unit) ? 'normal' : 'not flagged');
}

export const isCritical = ({ status }: Finding): boolean => status === 'critical';

export const isAbnormal = ({ status }: Finding): boolean =>
  ['critical', 'high', 'low', 'abnormal', 'outside range'].includes(status);

/** The abnormal findings as the beginning of a note, which ends where the plan is to be written. */
export const reviewBlock = (orderId: string, findings: Finding[]): string =>
  [
    `[Inpatient Lab Review - ${orderId || 'Lab Order'}]`,
    'Abnormal Findings:',
    ...findings
      .filter(isAbnormal)
      .map(
        ({ name, value, status, referenceRange }) =>
          `• ${name}: ${value} [${status.toUpperCase()}]${referenceRange ? ` (Ref: ${referenceRange})` : ''}`,
      ),
    'Plan: ',
  ].join('\n');

/** Where the specimen is; before and after the laboratory has it, a card and a sheet say so in their own words. */
export function specimenWords({ specimenStatus, isCompleted }: LabWork, awaiting: string, ready: string): string {
  if (specimenStatus === 'sample_collected') return '🧪 Specimen Collected';
  if (specimenStatus === 'processing') return '🔬 In Lab Processing';
  return isCompleted ? ready : awaiting;
}
