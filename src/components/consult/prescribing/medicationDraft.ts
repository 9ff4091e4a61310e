import { rateOf } from '@/core/rules/clinical/courseWords';

import { formOf } from './forms';
import { isOverTheCounter } from './overTheCounter';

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

const oneOf = (...patterns: RegExp[]) => `(?:${patterns.map(({ source }) => source).join('|')})`;

// A dose cut short is another dose: ".5mg" is not 5mg, "1,000mg" not 000mg, "1-2 tablets" not 2, "15mg/kg" not 15mg.
const NUMBER = oneOf(
  /\b\d+(?:,\d{3})*(?:[.,]\d+)?(?:\s*½|\s+1\/2)?/,
  /\B[.]\d+|½/,
  /\b(?:one|two|three|four|half(?: an?)?)\b/,
);
const UNIT = oneOf(
  /m?c?g|µg|mls?|(?:million |mega ?)?(?:iu|units?)/,
  /puffs?|drops?|tab(?:let)?s?|cap(?:sule)?s?|sachets?|ampoules?|vials?/,
);
const PER = /(?:\s*\/\s*(?:\d+(?:\.\d+)?\s*)?[a-z]+\d?|\s*per\s+(?:kg|dose)\b)*/.source;
// "20/120mg x 4" and "2 x 500mg" are several tablets, "500mg x 5 days" and "500mg x 5/7" one.
const COUNTED = /(?:\b\d+\s*[x×]\s*)?/.source;
const TIMES = /(?:\)?\s*[x×]\s*\d+(?!\d|\s*(?:\/|day|night|week|month|hour|hr|d\b)))?/.source;
const AMOUNT = `${COUNTED}${NUMBER}(?:\\s*(?:[/–-]|to)\\s*${NUMBER})?\\s*${UNIT}\\b${PER}${TIMES}`;
// What is taken at most, or what it is mixed with, is no dose.
const DOSE = new RegExp(`(?<!\\b(?:max|maximum|exceed|of|in|with)\\s+)${AMOUNT}`, 'gi');

const COUNT = /(?:once|twice|thrice|(?:\d+|two|three|four|five|six)\s*(?:times?|x))[\s-]*/.source;
// With or without points: "t.d.s".
const SHORT = ['od', 'bd', 'bds', 'bid', 'tds', 'tid', 'qds', 'qid'].map((short) => [...short].join('\\.?')).join('|');
const FREQUENCY = new RegExp(
  oneOf(
    // "3-weekly" is every three weeks.
    new RegExp(
      `(?<![\\d./])\\b(?:${COUNT}|(?:\\d+|two|three|four|six)[\\s-]*)?(?:daily|weekly|monthly)\\b|\\b${COUNT}(?:a|per|every)?\\s*(?:day|week|month)\\b`,
    ),
    new RegExp(`\\b(?:${SHORT})\\b`),
    /\b(?:\d+[ -]?)?(?:hourly|hrly)\b|\bq\d+h\b|\bevery (?:other \w+|\w+day)\b/,
    /\bevery\s+(?:\d+\s*(?:(?:to|-)\s*\d+\s*)?)?(?:hour|hr|h|day|week|month)s?\b/,
    /\b(?:fortnightly|alternate days|stat|nocte|nightly|mornings?|evenings?|mane|at (?:bedtime|night))\b/,
  ),
  'gi',
);

export const DURATION =
  /(?<!\b(?:every|in|after|within|to)\s+)(?:(?<![\d./])\d+(?:\s*(?:-|to)\s*\d+)?|\b(?:one|two|three|four|five|six|seven|ten))\s*(?:(?:day|night|week|month|year)s?|\/\s*(?:7|52|12))\b|(?<=\b(?:for|x)\s*)\d+\s*(?:hours?|hrs?)\b/i;
/** "Reduce the dose of prednisolone from", before 20mg to 10mg. */
const CHANGED_DRUG =
  /^(?:reduce|decrease|lower|increase|raise|taper|titrate|change|adjust)\s+(?:(?:the )?dose of\s+)?(?!(?:the )?dose\b)(.+?)(?:\s+dose)?\s+(?:from|to)$/i;
/** Part of such a course read by itself would be another one: "daily for 5 days, then taper". */
const CHANGING = new RegExp(
  oneOf(
    /\b(?:then\b(?! (?:review|reassess|recheck|follow))|followed by\b|taper|titrat|alternat\w* with\b)/,
    /\b(?:reduc|increas)(?:e|ing) (?:to|by|if|(?:the )?dose)\b/,
  ),
  'i',
);
const ROUTES = /\b(?:po|iv|im|sc|orally|for|x)\b/gi;

/** One treatment line of an AI plan, such as "Amoxicillin 500mg three times daily for 5 days", as a draft. */
export function parseInterventionToMedication(intervention: string, details = ''): MedicationDraft {
  const line = intervention.trim();
  const isPrn = /prn|as needed|when required/i.test(line) || /prn/i.test(details);
  const dosage = spanOf(line, DOSE);
  const [head, rest] = partsOf(line, dosage);
  const drug = CHANGED_DRUG.exec(head)?.[1] ?? head;
  const name = drug.replace(/^(tab|cap|inj|syr)s?\.?\s+|[\s(]+$/gi, '') || line;
  const duration = DURATION.exec(rest || line)?.[0] ?? '';
  const isChanging = CHANGING.test(rest);
  const frequency =
    (isChanging && leftOf(rest)) ||
    spanOf(rest, FREQUENCY) ||
    spanOf(head, FREQUENCY) ||
    (isPrn ? 'PRN as needed' : leftOf(rest.replace(duration, '')));
  // A course whose length isn't understood is not the usual one.
  const isUsual =
    !isChanging && frequency && (rateOf(frequency)?.days ?? 1) === 1 && !/\b(?:for|until|over)\b/i.test(rest);
  return {
    name,
    form: formOf(line),
    dosage: dosage.replace(/[()]/g, ''),
    frequency,
    duration: isChanging ? '' : duration || (isUsual ? '5 days' : ''),
    notes: details || (isPrn ? 'Take as needed for symptoms' : undefined),
    line,
    dosingType: isPrn ? 'prn' : 'fixed',
    isOtc: isOverTheCounter(name),
    refillType: isPrn ? 'continuous_prn' : 'one_time',
    refillsAllowed: '0',
  };
}

/** The drug, and what follows its dose. */
function partsOf(line: string, dosage: string): [head: string, rest: string] {
  const start = line.indexOf(dosage);
  if (start > 0) return [line.slice(0, start).trim(), line.slice(start + dosage.length)];
  // A hyphen inside a word parts nothing: co-trimoxazole.
  const head = line.split(/(?<!\w)-|[–,;:]/)[0]?.trim() || line;
  return [head, line.slice(line.indexOf(head) + head.length)];
}

/**
 * From the first match to the last, with all words between, for the doctor to settle: "in the morning, once weekly" is
 * not "morning", and "300mg stat, 75mg daily" not 300mg daily.
 */
function spanOf(line: string, words: RegExp): string {
  const found = [...line.matchAll(words)];
  const last = found.at(-1);
  return last ? line.slice(found[0]?.index, last.index + last[0].length) : '';
}

/** "After each stool". */
const leftOf = (rest: string) => rest.replace(ROUTES, ' ').replace(/^[\s,;:.–-]+|[\s,;:.–-]+$/g, '');
