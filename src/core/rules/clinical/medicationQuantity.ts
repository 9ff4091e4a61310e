import { onlyDigits } from '../typed';

/** How many units a prescription line comes to, from the words that a clinician wrote. */

/** A suggestion of at least 1, or none when the words don't say how many days or how often. */
export function calculateMedicationQuantity(
  frequency = '',
  duration = '',
  dose = '',
  regimen = 'fixed',
  maxDailyDose = '',
): number | undefined {
  const days = daysOf(plain(duration));
  if (days <= 0 || isLessThanDaily(frequency)) return undefined;
  const ceiling = regimen === 'prn' && Number(/(\d+)\s*(tab|cap|pill|puff|drop|unit|dose)/i.exec(maxDailyDose)?.[1]);
  const daily = ceiling || dosesPerDay(plain(frequency), regimen) * unitsPerDose(plain(dose), regimen);
  return Math.max(1, Math.round(daily * days));
}

/** Counted by the day, a weekly drug would be dispensed sevenfold. */
export const isLessThanDaily = (frequency: string): boolean => /week|month|alternate|other day/i.test(frequency);

const plain = (words: string) => words.trim().toLowerCase();

const DAYS_PER_UNIT: [unit: RegExp, days: number][] = [
  [/month|mo\b/, 30],
  [/week|wk\b/, 7],
  [/day|\bd\b|^\d+$/, 1],
];

function daysOf(duration: string): number {
  if (duration.includes('ongoing')) return 30;
  if (duration.includes('until finished')) return 5;
  const count = Number(/\d+(\.\d+)?/.exec(duration)?.[0] ?? 1);
  return Math.round(count * (DAYS_PER_UNIT.find(([unit]) => unit.test(duration))?.[1] ?? 0));
}

function unitsPerDose(dose: string, regimen: string): number {
  if (regimen === 'range') {
    const most = /\d+\s*-\s*(\d+)/.exec(dose)?.[1];
    return most ? Number(most) || 2 : 1;
  }
  const units = Number(/^(\d+(?:\.\d+)?)\s*(tab|cap|pill|puff|drop|sachet)/.exec(dose)?.[1]);
  return units > 0 && units <= 10 ? units : 1;
}

/** The first that the text holds decides. */
const DOSES_PER_DAY: [phrases: RegExp, doses: number][] = [
  [/every 4 hours|every 4h|q4h|six times|6 ?x daily/, 6],
  [/five times|5 ?x daily/, 5],
  [/four times|4 ?x|qid|qds|q6h|every 6 h/, 4],
  [/three times|thrice|3 ?x|tid|tds|q8h|every 8 h|before meals|after meals/, 3],
  [/twice[ -](daily|a day|per day)|two times|2 ?x|bid|bd|q12h|every 12 h/, 2],
  [/(?<!\d\s*times?\s*)daily|1 ?x|od|qd|q24h|every 24 h|nightly|bedtime|nocte|morning|mane/, 1],
];

function dosesPerDay(frequency: string, regimen: string): number {
  const named = DOSES_PER_DAY.find(([phrases]) => phrases.test(frequency));
  if (named) return named[1];
  if (regimen === 'prn' || /as needed|prn/.test(frequency)) return 2;
  const hours = Number(/every\s+(\d+)\s*h/.exec(frequency)?.[1]);
  if (hours >= 0) return hours === 0 || hours > 24 ? 0 : Math.round(24 / hours);
  return Number(/(\d+)\s*times?\s*(daily|(a|per)\s+day)/.exec(frequency)?.[1]) || 1;
}

/** The digits to keep of a typed quantity. Some keyboards deliver a value twice over: "12" arrives as "1212". */
export function sanitizeQuantityInput(typed: string): string {
  const digits = onlyDigits(typed);
  return digits.replace(/^(\d{2,})\1$/, '$1').replace(/^0+(?=\d)/, '');
}
