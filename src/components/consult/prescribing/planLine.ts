import { find, kindsOf, type PlanWord, textOf, wordsOf } from './planWords';

const { raw } = String;
const anyOf = (...patterns: string[]) => `(?:${patterns.join('|')})`;

// Each pattern is made of kinds of words, with a blank behind each.
const FIGURES = 'figure (?:to figure )*(?:to )?';
const AMOUNT = raw`(?:figure (?:(?:to|x|at|and|an) )+)*figure (?:an )?unit (?:unit |per (?:figure )?\w+ )*`;
/** What follows this is dispensed, and no dose: "tds x 5/7, 15 tablets". */
const WHOLE_COURSE = '(?:often|meal|daily|hour|day) (?:for |x |an |figure )*(?:day|course) (?:open|sign)';
/** "250mg/5ml, 10ml", "2 tablets (1g)", and "20/120mg x 4" where a rate follows. */
const DOSE = new RegExp(
  raw`(?<!(?:beside|${WHOLE_COURSE}) )${AMOUNT}(?:(?:sign |to |x |close )*${AMOUNT}|open ${AMOUNT}(?:word )*close )*(?:(?:close )?x figure (?=often|figure (?:to )?daily))?`,
);

const RATES = anyOf(
  // "At night", "on Mondays", "after each stool", "30 minutes before food".
  `(?:${FIGURES}hour at )?(?:every |an )*(?:often |meal )`,
  // "Daily", "8 hourly", "3 times a day", "3x weekly".
  `(?:every )?(?:${FIGURES})?daily `,
  `${FIGURES}(?:times |x (?=per|an|every|daily))`,
  // "A day", "every 6 hours", "every other week".
  `(?:an |(?:per |every )+(?:${FIGURES})?)(?:hour |day )`,
);
const RATE = `(?:(?:(?:sign|at|to|and|per|(?:every )*where) )*${anyOf(RATES, `open (?:(?:at |and )*${RATES})+close `)})+`;

const DAYS = `(?:(?:an )?${FIGURES}day |course )`;
/** "For 5 days", "x 1/52", "for a week". "3 days a week" and "3 days before the period" are none. */
const LENGTH = `(?:sign |to )*${anyOf(`(?:for |x )(?:${DAYS}|${FIGURES}hour |an day )`, `${DAYS}(?!at (?!meal))`)}(?!per |an |every )`;

/** Before the drug, "7 days of" is one, too. */
const LENGTH_AHEAD = new RegExp(`${FIGURES}(?:day|hour) |${LENGTH}`);

const WHERE = '(?:(?:at |to |every )*where )?';
const COURSE = new RegExp(
  `^(?<early>${LENGTH})?(?<rate>${RATE}${WHERE})?(?<late>${LENGTH})?(?<more>(?:sign )?(?:at |every )*meal |${WHERE})`,
);
/** Where no dose stands before it. */
const UNDOSED = new RegExp(`(?:${RATE}|(?:for |x )${DAYS}|course ).*`);

/** "To reduce fever", "if BP > 140/90". */
const REMARK = /^$|^(?:(?:sign|for|at|to)(?! (?:for )?figure)|open|if|until|(?:change |and )?beside) /;
/** Where nothing else says how often, "at birth" does. */
const REMARK_ALONE = /^$|^(?:(?:sign|for)(?! (?:for )?figure)|open) /;
/** "Max 4g a day", "then check glucose weekly", and how many are dispensed: "(21 capsules)". */
const BESIDE = /(?:(?:change|and) (?:to )?)?beside (?:(?!sign|open|close)\w+ )*|open figure unit close /g;
/** "For about a week", but not "max 4g a day". */
const OWN_LENGTH = /(?<!(?:per|every|(?:figure|unit|times|change|at) an) )(?:day|course) /;
/** What belongs to the course, and is no remark. */
const CHANGE = /often|daily|times|every|change|day figure/;

/**
 * Dose, rate and length in the line of an AI's plan. A field holds what the line plainly says. Where that isn't plain, it has
 * all that is left of the line, word for word, and those after it stay blank: the doctor settles it.
 */
export function readPlanLine(line: string) {
  const words = wordsOf(line);
  const dose = find(DOSE, words);
  /** The drug, with what is said of it there. */
  const before = line.slice(0, dose[0]?.start ?? 0);
  const behind = dose.length ? words.slice(words.indexOf(dose.at(-1) as PlanWord) + 1) : find(UNDOSED, words);
  const blank = { before, dosage: textOf(dose), frequency: '', duration: '', isOpen: true };
  // "300mg stat, 75mg daily" is neither 300mg nor daily.
  const isOneDose = !/figure (?:an )?unit/.test(kindsOf(behind).replace(BESIDE, ''));
  if (!isOneDose) return { ...blank, dosage: textOf([...dose, ...behind]) };

  const left = (before ? behind : find(UNDOSED, behind)).filter(({ kind }) => kind !== 'given');
  const { early = '', rate = '', late = '', more = '' } = COURSE.exec(kindsOf(left))?.groups ?? {};
  const take = (kinds: string) => left.splice(0, kinds.split(' ').length - 1);
  const length = take(early);
  const often = take(rate);
  length.push(...take(late));
  often.push(...take(more));
  const remark = kindsOf(left);
  const own = remark.replace(BESIDE, '');
  const isPlain = (rate ? REMARK : REMARK_ALONE).test(remark) && !CHANGE.test(own);
  if (!isPlain) return { ...blank, frequency: textOf(behind) };

  // "Weekly methotrexate 10mg in the morning".
  const ahead = before ? find(new RegExp(`^${RATE}`), words) : [];
  return {
    ...blank,
    frequency: [ahead, often].map(textOf).filter(Boolean).join(', '),
    duration: textOf(length.filter(({ kind }) => !['for', 'x', 'sign'].includes(kind))),
    /** It may be for longer or shorter than usual: "for pain for 48 hours". */
    isOpen: LENGTH_AHEAD.test(kindsOf(wordsOf(before))) || OWN_LENGTH.test(remark) || /hour /.test(own),
  };
}

/** The same words without the length of a course. */
export function withoutLength(said: string): string {
  const words = wordsOf(said);
  const length = find(new RegExp(`(?<!(?:every|per|at|beside|for|x) )${LENGTH}(?=sign|$)`), words);
  return length.length ? textOf(words.filter((word) => !length.includes(word))) : said;
}
