/**
 * Reads a plan's line in two steps. `KINDS` sorts its words: "500mg twice daily for 5 days" is a figure, a unit, once, a
 * rate, for, a figure and a day. `SAYINGS` tells which kinds make a dose, a rate or a length together. A word that isn't
 * known yet goes into its kind, and the sayings stay as they are.
 */

const { raw } = String;

/**
 * As long as it is: "3.125", "1,000", "50 000" and "80/480" are one figure each, and none is looked for inside another.
 * In "B12 500mcg" the blank parts two.
 */
const FIGURE = raw`(?:(?<!\w)\.)?(?:(?<![a-z])\d{1,3}(?: \d{3})+|\d+)(?:[.,/:^]\d+)*(?![.,/:^]?\d)`;

const WORD = new RegExp(
  [
    // Several words that are as one.
    raw`every other|alternat\w+ with|followed by|(?:not|never) daily|single dose|in \w+ (?:equally )?divided doses`,
    raw`after (?:each|every) \w+(?: stool)?|then (?:review|reassess|recheck|follow|stop)|up to|at least`,
    raw`(?:morning|evening) meal|mega units|million (?:iu|units)`,
    // Figures that belong to no course.
    raw`(?:type|stage|grade|covid|omega|curb)[\s-]*\d+\b|${FIGURE}[\s-]*years?[\s-]*old|${FIGURE}\s*%`,
    raw`in ${FIGURE}\s*(?:ml|l|lit(?:re|er)s?)\b|with ${FIGURE}\s*ml (?:of )?water`,
    // "Start 2 weeks after surgery", but not "for 2 weeks after surgery" or "5 days after meals".
    raw`(?<!(?:for|x|×|every) )${FIGURE} (?:days?|weeks?) (?:before|prior to|after)(?! (?:food|meal|eating))`,
    // "Twenty-one" isn't one.
    raw`\d+d\b|${FIGURE}(?:\s*½| [13]\/[24]\b)?|½|half an?\b|\w+ty-\w+`,
    // "B12" is a word, and "amlodipine2.5mg" three.
    raw`[xq](?=\d)|[a-zµμ][a-zµμ']*(?:${FIGURE}(?!\w)|(?:\.[a-z]\b)+)?|\S`,
  ].join('|'),
  'gi',
);

/** The first that a word is among is its kind. */
const KINDS: [kind: string, words: RegExp][] = [
  // Five days, two weeks, a month: "5/7" or "5d", "2/52", "1/12".
  ['course', /^\d+(\/(7|52|12)|d)$/],
  ['figure', /^(\.?\d[.,/:^\d ]*½?|½|one|two|three|four|five|six|seven|eight|nine|ten|half( an?)?|i{1,3})$/],
  ['unit', /^([mµμ]?c?g|gms?|(micro|milli)?grams?|m?ls?|lit(re|er)s?|mmol|meq|[im]u|((mega|million) )?(iu|units?))$/],
  ['unit', /^(puffs?|drops?|sprays?|tab(let)?s?|cap(sule)?s?|sachets?|ampoules?|vials?|suppository|pessary|patch)$/],
  ['unit', /^doses?$/],
  ['day', /^(days?|nights|weeks?|wks?|fortnights?|months?|years?)$/],
  ['hour', /^(h|hrs?|hours?|mins?|minutes?)$/],
  [
    'rate',
    /^(daily|nightly|fortnightly|od|qd|dly|ow|eod|bds?|bid|tds|tid|qds|qid|stat|single dose|.+ doses|after .+)$/,
  ],
  [
    'rate',
    /^(mane|nocte|mornings?|noon|evenings?|night|bedtime|q?hs|[ap]m|(mon|tues|wednes|thurs|fri|satur|sun|week)days?|weekends?)$/,
  ],
  ['weekly', /^(hourly|hrly|weekly|wkly|monthly)$/],
  ['once', /^(once|twice|thrice)$/],
  ['times', /^(x|×|times?)$/],
  ['every', /^(every( other)?|each|alternate|q)$/],
  ['to', /^([-–+]|to|or|and)$/],
  ['a', /^(an?|the|same)$/],
  ['per', /^(\/|per)$/],
  ['for', /^for$/],
  ['at', /^(in|on|at|from|after|before|within|beyond|if|as|aged)$/],
  ['most', /^(max|maximum|exceed(ing)?|up to|at least|than|above|below|under|over|target|[<>≤≥])$/],
  ['then', /^(then|followed by|taper\w*|titrat\w*|alternat\w+ with|switch|loading|wean\w*)$/],
  ['by', /^(by|repeat|(reduc|increas|decreas|doubl|halv)(e|ing))$/],
  [
    'until',
    /^(until|till|ongoing|indefinitely|life\w*|long|throughout|continu\w+|pregnancy|gestation|single|.+ (before|prior to|after))$/,
  ],
  ['bracket', /^[()]$/],
  ['sign', /^\W$/],
];

// From here on a pattern is made of kinds, not of letters: `figure (to figure)?` is "5" or "5-10". A `word` is of none.
const RANGE = 'figure (to figure)?';
const COUNT = `most? (once (to once)?|${RANGE} times) to?`;
const PER = '(per (unit|word|hour|day))*';
const AMOUNT = `(figure unit* (to|times)+)* figure unit ${PER}`;
// "Tds", "at night", "2 to 3 times a day", "8 hourly", "every 4 to 6 hours", "3 days a week".
const RATE = [
  `at? (rate|weekly)|${COUNT} (per|a|every)? (day|rate|weekly)|${RANGE} to? weekly`,
  `once? every (${RANGE})? (day|hour|rate|weekly)|figure day (per|a|every) day`,
].join('|');
const LENGTH = [
  `${RANGE} to? day (?!(per|a|every) day|to ${RANGE} day)`,
  `(figure to)? course|(?<=for|times) ${RANGE} hour|(?<=for) a day`,
].join('|');

/** What is said at a place is the first of these that fits there. */
const SAYINGS = {
  rate: RATE,
  // "5-10mg", "250mg/5ml", "1g (2 tablets)", "two 500mg tablets", and the end of "500mg x 4 bd".
  amount: `figure figure unit unit|${AMOUNT} (word? bracket ${AMOUNT} (word|figure|at|every)* bracket)?|times ${RANGE} (?=${RATE})`,
  length: LENGTH,
  // Neither a dose nor a length: "max 4g in 24 hours", "if BP > 140/90", "30 minutes before food".
  aside: `most (word|rate|unit|a|sign){0,4} ${RANGE} (?!to|times|weekly|day) (unit|word|hour)? ${PER}
    (rate|(a|at)? figure? (day|hour))?|${RANGE} to? hour`,
  // "Then", "by 5mg", "increase to", "and 6 before supper", but not "reduce fever", "repeat BP" or "by mouth".
  change: `then|by ${AMOUNT}|by (?!word)|to figure (at|word)`,
  // A length that isn't plain: "review in 2 weeks", "until better", "for some weeks", "max 5 days", "once".
  open: `(at|most|until (word|for|a){0,4}) (${LENGTH})|${RANGE} day to ${RANGE} day|until|day|once`,
  unknown: `${RANGE}|course`,
};
type Saying = keyof typeof SAYINGS;
const NAMES = Object.keys(SAYINGS) as Saying[];

/** Each kind stands for one letter, and a line for the letters of its words: the patterns are looked for in these. */
const letterOf = (kind?: string) => String.fromCharCode(0x100 + KINDS.findIndex(([one]) => one === kind));
const patternOf = (name: Saying) =>
  SAYINGS[name]
    .replace(/\((?!\?)/g, '(?:')
    .replace(/[a-z]+/g, letterOf)
    .replace(/\s/g, '');
const SAYING = new RegExp(NAMES.map((name) => `(${patternOf(name)})`).join('|'), 'g');

/** A part of the line, from its first sign to behind its last. */
export interface Said {
  saying?: Saying;
  start: number;
  end: number;
}

export function readLine(line: string): Said[] {
  const words = [...line.matchAll(WORD)];
  const letters = words.map(([word]) => letterOf(kindOf(word))).join('');
  return [...letters.matchAll(SAYING)].map(({ index, 0: run, ...runs }) => {
    const last = words[index + run.length - 1];
    return {
      saying: NAMES.find((_, place) => runs[place + 1]),
      start: words[index]?.index ?? 0,
      end: last ? last.index + last[0].length : 0,
    };
  });
}

function kindOf(word: string): string | undefined {
  // With or without points: "t.d.s".
  const plain = word.toLowerCase().replace(/(?<=[a-z])\./g, '');
  return KINDS.find(([, words]) => words.test(plain))?.[0];
}

/** The same words without the length of a course. */
export const withoutLength = (words: string): string =>
  readLine(words)
    .filter(({ saying }) => saying === 'length')
    .reduceRight(
      (left, { start, end }) => left.slice(0, start).replace(/[\s,]*(?:\b(?:for|x))?\s*$/i, '') + left.slice(end),
      words,
    );
