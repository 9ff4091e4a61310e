import { find, kindsOf, type PlanWord, textOf, wordsOf } from './planWords';

const { raw } = String;

// Each pattern is made of kinds of words, with a blank behind each.
const AMOUNT = raw`(?:figure (?:(?:to|x|at|an) )+)*figure (?:an )?unit (?:unit |per (?:figure )?\w+ )*`;
/** "250mg/5ml, 10ml", "2 tablets (1g)", and "20/120mg x 4" where a rate follows. */
const DOSE = new RegExp(
  raw`(?<!beside )\b${AMOUNT}(?:(?:sign |to |x |open )*${AMOUNT}(?:close )?)*(?:(?:close )?x figure (?=often|figure (?:to )?daily))?`,
);
/** All that is known, up to the last word that says something. */
const BETWEEN = '(?:(?:figure|x|times|to|per|every|an|for|if|at|sign) )*';
const COURSE = new RegExp(
  `^(?:${BETWEEN}(?:(?:often|daily|meal|hour|day|course|where|given) |open (?:${BETWEEN}(?:often|daily|hour) )+close ))+`,
);
/** Where a course begins without a dose before it. */
const UNDOSED =
  /\b(?:(?:at|every) )*(?:often|meal|(?:figure (?:to |times )?)?daily|every figure (?:to figure )?hour|for figure (?:to figure )?day|course) .*/;
/** "Every 2 weeks", "in 2 weeks" and "3 days a week" are none. */
const LENGTH =
  /(?<!\b(?:every|per|at|beside|for|x) )\b(?:(?:for |x )?(?:figure (?:to (?:figure )?)?day|course)|(?:for|x) (?:figure hour|an day)) (?!every|an|per|at)/;
/** Without one of these it isn't known how often. */
const RATE = /often|daily|meal|times|every/;
/** "2 tds", "x 3 daily". */
const UNCLEAR = /\bfigure (?!to|x|times|daily|hour|day)|\bx figure (?!hour|day)/;

/** "To reduce fever", "if BP > 140/90". */
const REMARK = /^$|^(?:sign|open|to|for|if|at) /;
/** "Max 4g a day", "then check glucose weekly", and how many are dispensed: "(21 capsules)". */
const BESIDE = /\b(?:change )?beside (?:(?!sign|open|close)\w+ )*|open figure unit close /g;
/** What belongs to the course, and is no remark. */
const CHANGE = new RegExp(raw`\b(?:${AMOUNT}|(?:often|daily|every|change) )`);

/**
 * Dose, rate and length in the line of an AI's plan, read in this order and only as far as every word is known. A field holds
 * what the line plainly says. Where that isn't plain, it has all that is left of the line, word for word, and those after it
 * stay blank: the doctor settles it.
 */
export function readPlanLine(line: string) {
  const words = wordsOf(line);
  const dose = find(DOSE, words);
  /** The drug, with what is said of it there. */
  const before = line.slice(0, dose[0]?.start ?? 0);
  const behind = after(dose, words);
  const rest = before ? behind : find(UNDOSED, behind);
  // "300mg stat, 75mg daily" is neither 300mg nor daily.
  const isOneDose = !new RegExp(AMOUNT).test(kindsOf(rest).replace(BESIDE, ''));
  if (!isOneDose) return { before, dosage: textOf([...dose, ...rest]), frequency: '', duration: '', isOpen: true };

  const course = find(COURSE, rest);
  const remark = kindsOf(after(course, rest));
  const length = find(LENGTH, course);
  const rate = course.filter((word) => !length.includes(word) && !['given', 'if'].includes(word.kind));
  const rates = kindsOf(rate);
  const isPlain =
    (RATE.test(rates) || (!rates && !/^(?:at|if) /.test(remark))) &&
    REMARK.test(remark) &&
    !CHANGE.test(remark.replace(BESIDE, '')) &&
    !UNCLEAR.test(rates);
  const first = before ? find(COURSE, words).filter(({ kind }) => kind !== 'given') : [];
  return {
    before,
    dosage: textOf(dose),
    frequency: isPlain ? [first, rate].map(textOf).filter(Boolean).join(', ') : textOf(rest),
    duration: isPlain ? textOf(length.filter(({ kind }) => !['for', 'x'].includes(kind))) : '',
    /** It may be for longer or shorter than usual. */
    isOpen: !isPlain || /(?<!per |an )(?:day|course) /.test(remark) || /for /.test(rates),
  };
}

const after = (some: PlanWord[], all: PlanWord[]) => all.slice(some.length && all.indexOf(some.at(-1) as PlanWord) + 1);

/** The same words without the length of a course. */
export function withoutLength(said: string): string {
  const words = wordsOf(said);
  const length = find(new RegExp(`${LENGTH.source}(?=sign|$)`), words);
  return length.length ? textOf(words.filter((word) => !length.includes(word))) : said;
}
