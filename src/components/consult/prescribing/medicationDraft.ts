import { rateOf } from '@/core/rules/clinical/courseWords';

import { formOf } from './forms';
import { isOverTheCounter } from './overTheCounter';
import { readLine, type Said } from './planLine';

/** A medication that fills a row of the prescription before the doctor has looked at it. */
export interface MedicationDraft {
  name: string;
  /** As it stands in the plan. */
  line?: string;
  /** In epoch milliseconds, where it was chosen by itself: each time it is another draft. */
  askedAt?: number;
  form?: string;
  dosage?: string;
  frequency?: string;
  duration?: string;
  notes?: string;
  dosingType?: 'fixed' | 'prn';
  isOtc?: boolean;
  refillType?: 'one_time' | 'fixed' | 'continuous_prn';
  refillsAllowed?: string;
  quantity?: number;
  instructions?: string;
  unitPrice?: string;
  totalPrice?: string;
}

/** What may stand before a drug and its dose: "start", "increase the dose of". Without a dose it stays: "reduce salt". */
const TO_DO =
  /^(?:(?:start|begin|commence|initiate|add|give|administer|take|continue|reduce|decrease|lower|increase|raise|taper|titrate|change|adjust|with|an?|(?:the )?dose of)\s+)+/i;
const FORM = /^(?:tab|cap|inj|syr)s?\.?\s+/i;
/** Between the two: "at a dose of", "with". */
const BEFORE_DOSE =
  /(?:(?:^|\s+)(?:(?:at|with|in) an? dose of|(?:loading )?dose|start|from|to|at|with|of|by)|[\s,:(–-]+)+$/i;

/**
 * One treatment line of an AI plan, such as "Amoxicillin 500mg three times daily for 5 days", as a draft. Its dose, rate
 * and length are read in this order. Where one isn't plain, its field has all that is left of the line, word for word,
 * and those after it stay blank: the doctor settles it.
 */
export function parseInterventionToMedication(intervention: string, details = ''): MedicationDraft {
  const line = intervention.trim();
  const said = readLine(line);
  const within = (from: number, to = line.length) => said.filter(({ start, end }) => start >= from && end <= to);
  // With all words between: "in the morning, once weekly" is not "morning".
  const spanOf = (some: Said[]) => line.slice(some[0]?.start ?? 0, some.at(-1)?.end ?? 0);

  const doses = said.filter(is('amount'));
  const [start, lastEnd] = [doses[0]?.start ?? 0, doses.at(-1)?.end ?? 0];
  // "300mg stat, 75mg daily" is neither 300mg nor daily.
  const isOneDose = within(start, lastEnd).every(is('amount', 'aside'));
  const end = isOneDose ? lastEnd : line.length;
  const dosage = line.slice(start, end);
  // A hyphen inside a word parts nothing, nor does a comma inside a figure: co-trimoxazole, 1,000.
  const head = line.slice(0, start) || line.split(/(?<!\w)-|[–,;:](?!\d)/)[0]?.trim() || line;
  const drug = start ? head.replace(TO_DO, '') : head;
  const name = drug.replace(FORM, '').replace(BEFORE_DOSE, '') || line;
  const rest = line.slice(Math.max(end, line.indexOf(head) + head.length));

  const isPrn = /prn|as needed|when required/i.test(line) || /prn/i.test(details);
  const rates = [within(0, start), within(end)].map((part) => spanOf(part.filter(is('rate')))).filter(Boolean);
  const rate = rates.join(', ') || (isPrn ? 'PRN as needed' : '');
  // Without a dose, figures before the rate are the name's: "Augmentin 625 bd".
  const figures = within(end || (said.find(is('rate'))?.start ?? 0)).filter(is('unknown'));
  // "500mg, 2 tds" is two of them, but what follows the rate is a remark: "500mg tds, see WHO 2022".
  const lastRate = said.findLast(is('rate'))?.start ?? line.length;
  const isCounted = figures.some((figure) => figure.start < lastRate);
  const isPlain = isOneDose && !isCounted && !within(end).some(is('change'));

  const lengths = said.filter(is('length'));
  const isUsual = !lengths.length && !figures.length && !said.some(is('open')) && isDaily(rate);
  const duration = lengths.length > 1 ? '' : spanOf(lengths) || (isUsual ? '5 days' : '');
  return {
    name,
    form: formOf(line),
    // The first bracket of "(20/120mg) x 4" is the name's.
    dosage: /\(.*\)/.test(dosage) ? dosage : dosage.replace(/[()]/g, ''),
    frequency: isPlain ? rate || leftOf(rest) : trimmed(rest),
    duration: isPlain ? duration : '',
    notes: details || (isPrn ? 'Take as needed for symptoms' : undefined),
    line,
    dosingType: isPrn ? 'prn' : 'fixed',
    isOtc: isOverTheCounter(name),
    refillType: isPrn ? 'continuous_prn' : 'one_time',
    refillsAllowed: '0',
  };
}

const is =
  (...sayings: Said['saying'][]) =>
  ({ saying }: Said) =>
    sayings.includes(saying);

const trimmed = (words: string) => words.replace(/^[\s,;:.–-]+|[\s,;:.–-]+$/g, '');

/** "With breakfast". What it is for, and for how long, isn't how often. */
const leftOf = (rest: string) => trimmed(rest.replace(/\b(?:for|x)\b.*|\(.*?\)|\b(?:po|iv|im|sc|orally)\b/gi, ' '));

/** A rate that isn't understood may be: "every 4 to 6 hours". */
function isDaily(frequency: string): boolean {
  const rate = rateOf(frequency);
  return !!frequency && (rate ? rate.days === 1 : !/week|month|once|single|stat/i.test(frequency));
}
