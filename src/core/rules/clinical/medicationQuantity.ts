import { onlyDigits } from '../typed';
import { daysOfCourse, plainWords, rateOf } from './courseWords';

/** How many units a prescription line comes to, from the words that a clinician wrote. */

/** None when the words don't say how much, how often or how long: the clinician is asked then. */
export function calculateMedicationQuantity(
  frequency = '',
  duration = '',
  dose = '',
  regimen = 'fixed',
  maxDailyDose = '',
): number | undefined {
  const rate = rateOf(frequency, regimen === 'prn');
  const units = isSoldWhole(dose) ? undefined : unitsPerDose(dose, regimen);
  if (rate?.days === Infinity) return units && wholeUnits(units);
  const days = daysOfCourse(duration);
  if (!days) return undefined;
  const ceiling = regimen === 'prn' && !isSoldWhole(dose) && mostPerDay(maxDailyDose);
  if (ceiling) return wholeUnits(ceiling * days);
  return rate && units && wholeUnits(wholeUnits((rate.doses * days) / rate.days) * units);
}

/** Rounded up, but for what the computer's own fractions add. */
const wholeUnits = (count: number) => Math.max(1, Math.ceil(count - 1e-6));

/** Sold by the bottle, tube or device, which no count of doses comes to. */
export const isSoldWhole = (words: string): boolean =>
  /\b(syr|syrups?|suspension|linctus|elixir|mixture|lotion|cream|ointment|gel|topical|(eye|ear|nasal)?drops?|spray|inhaler|puffs?|insulin)\b|\d ?mls?\b/i.test(
    words,
  );

const UNIT = '(?:tab|cap|pill|sachet|supp|pessar|amp|vial|lozenge)';
// "2 tablets", "2 x 500mg" and "2 500mg tablets", but not the 500 of "500mg tablet".
const COUNTED = new RegExp(`(?<![\\d.])(\\d*\\.?\\d+)(?: ?${UNIT}| ?x ?\\d| [\\d.]+ ?m?c?g ${UNIT})`, 'g');
const STRENGTH = /\d ?(mg|mcg|µg|g|iu|units?)\b/g;
const RANGE = /^\d+ ?(?:-|to|or) ?(\d+)\b(?! ?m?c?g\b)/;
// "500mg x 4", for "4 tablets of 500mg".
const MULTIPLIED = /(m?c?g) ?x ?(\d+)$/;
/** What may stand beside strength and count. Any other word may change the dose: "ii tabs" are two. */
const KNOWN = new RegExp(
  `\\b[\\d.,]+ ?(?:mg|mcg|µg|g|iu|units?)?\\b|\\b${UNIT}[a-z]*\\b|\\b(?:x|of|each|an?|ds|dose|forte|iv|im|sc|po)\\b|[^a-z0-9]`,
  'g',
);
// None of these comes to a count: doses that change or differ, and a bare number, which may as well be a strength.
const UNCOUNTABLE = /taper|kg\b|\d[a-z ]*(-|\bto\b|\bor\b) ?\d|^[\d.]+$|^\d+ \d+ ?[a-zµ]+$|[a-z] \d+$/;

function unitsPerDose(dose: string, regimen: string): number | undefined {
  const written = withFractions(plainWords(dose))
    .replace(/( ?m?c?g)? ?[/+] ?[\d.]+(?= ?m?c?g\b)/g, '')
    .replace(MULTIPLIED, '$1 $2 tab');
  const most = regimen === 'range' && RANGE.exec(written)?.[1];
  if (most) return Number(most) || 2;
  const [count = 1, ...counts] = [...written.matchAll(COUNTED)].map(([, units]) => Number(units));
  const strengths = [...written.matchAll(STRENGTH)].length;
  if (counts.length || strengths > 1 || UNCOUNTABLE.test(written) || written.replace(KNOWN, '')) return undefined;
  return count > 0 && count <= 10 ? count : undefined;
}

/** "½", "half a" and "1 1/2" as decimals. */
const withFractions = (words: string) =>
  words
    .replace(/½|\bhalf( an?)?\b/g, ' 1/2')
    .replace(/[¼¾]/g, (part) => (part === '¼' ? ' 1/4' : ' 3/4'))
    .replace(/(?:\b(\d+) +(?:and +(?:an? +)?)?)?\b([1-3])\/([24])\b(?! ?m?c?g)/g, (_, whole = 0, part, of) =>
      String(Number(whole) + Number(part) / Number(of)),
    )
    .trim();

/** "Max 4 doses in 24 hours". */
const mostPerDay = (most: string): number =>
  Number(/(\d+)\s*(?:tab|cap|pill|unit|dose)(?!.*\b(?:week|once|time)\b)/i.exec(most)?.[1]);

/**
 * What to keep of a typed quantity: its digits, unless a sign between them says that they are no one number. Then it
 * stands as typed, to be refused: "1.5" is not 15. Some keyboards deliver a value twice over: "12" arrives as "1212".
 */
export function sanitizeQuantityInput(typed: string): string {
  if (/\d\s*[^\s\da-z]/i.test(typed)) return typed;
  return onlyDigits(typed)
    .replace(/^(\d{2,})\1$/, '$1')
    .replace(/^0+(?=\d)/, '');
}
