import { rateOf } from '@/core/rules/clinical/courseWords';

import { formOf } from './forms';
import { isOverTheCounter } from './overTheCounter';
import { readPlanLine } from './planLine';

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

const LIST_MARK = /^(?:[-•*]|\d{1,2}[.)])\s+/;
/** What may stand before a drug and its dose: "start", "increase the dose of". Without a dose it stays: "reduce salt". */
const TO_DO =
  /^(?:(?:start|begin|commence|initiate|prescribe|recommend|consider|use|apply|inhale|inject|instil|add(?:ing)?|give|administer|take|continue|reduce|decrease|lower|increase|raise|taper|titrate|change|adjust|with|an?|(?:the )?dose of)\s+)+/i;
const FORM = /^(?:tab|cap|inj|syr)s?\.?\s+/i;
/** Between the two: "at a dose of", "with". */
const BEFORE_DOSE = /(?:(?:^|\s)(?:(?:at|with|in) an? dose of|(?:loading )?dose|from|to|at|with|of)|[\s,:(–-])+$/i;
/** The dose in such a line is none that is to be given. */
const NOT_GIVEN =
  /^(?:stop|hold|withhold|discontinue|avoid|switch|replace|halve|restrict|encourage|transfuse|do not|don't)\b|^\D* by \d/i;

/** "Adjust as needed" is about the dose. */
const AS_NEEDED =
  /(?<!\b(?:adjust|titrat|increas|reduc|repeat|review|monitor|follow|then)[^,;]*)\b(?:p\.?r\.?n\b|(?:as|when|if) (?:needed|required|necessary))/i;

/** "Until delivery", "dispense 30": how long is told in another way. */
const TOLD_OTHERWISE =
  /\b(?:until|till|ongoing|continue|life(?:long)?|long|throughout|indefinitely|pregnancy|disp(?:ense)?|supply|refills?)\b/i;

/** One treatment line of an AI plan, such as "Amoxicillin 500mg three times daily for 5 days", as a draft. */
export function parseInterventionToMedication(intervention: string, details = ''): MedicationDraft {
  const line = intervention.trim().replace(LIST_MARK, '');
  const isGiven = !NOT_GIVEN.test(line);
  const { before, dosage, frequency, duration, isOpen } = readPlanLine(isGiven ? line.replace(TO_DO, '') : '');
  const isPrn = AS_NEEDED.test(line) || /prn/i.test(details);
  const isUsual = !isOpen && !TOLD_OTHERWISE.test(line) && (isPrn || isDaily(frequency));
  const name = before.replace(FORM, '').replace(BEFORE_DOSE, '') || (isGiven ? nameIn(line) : line);
  return {
    name,
    form: formOf(line),
    dosage,
    frequency: frequency || (isPrn && !isOpen ? 'PRN as needed' : ''),
    duration: duration || (isUsual ? '5 days' : ''),
    notes: details || (isPrn ? 'Take as needed for symptoms' : undefined),
    line: intervention.trim(),
    dosingType: isPrn ? 'prn' : 'fixed',
    isOtc: isOverTheCounter(name),
    refillType: isPrn ? 'continuous_prn' : 'one_time',
    refillsAllowed: '0',
  };
}

/** Of a line without a dose. A hyphen inside a word parts nothing, nor does a comma inside a figure: co-trimoxazole, 1,000. */
const nameIn = (line: string) =>
  line
    .split(/(?<!\w)-|[–,;:](?!\d)/)[0]
    ?.trim()
    .replace(FORM, '') || line;

/** A rate that isn't understood may be: "every 4 to 6 hours". */
function isDaily(frequency: string): boolean {
  const rate = rateOf(frequency);
  return !!frequency && (rate ? rate.days === 1 : !/days|week|month|min|once|single|stat|alternate/i.test(frequency));
}
