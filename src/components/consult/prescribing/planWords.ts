/**
 * The words of an AI plan's line, each with its kind. In kinds, "Amoxicillin 500mg twice daily for 5 days" is "word figure
 * unit often daily for figure day", and a dose or a length is looked for in that.
 */

const { raw } = String;

/** As long as it is: "3.125", "1,000", "80/480", "5-10" and "50 000" are one figure each, and none is a piece of another. */
const FIGURE = raw`\.?\d(?:(?:[^\w\s]+|\s?[.·]\s)?\d)*(?:\s\d{3}(?!\d))*(?:\s?[¼½¾]|\s[13]/[24]\b)?`;
const WORD = new RegExp(
  [
    // "Two 500mg tablets" has one figure, too.
    raw`(?:\b(?:one|two|three|four) (?=\d))?${FIGURE}`,
    // Several words that are as one.
    'prn (?:severe )?(?:pain|fever|headache|itching|nausea|vomiting|cough|wheeze)',
    '(?:as|when|if) (?:needed|required|necessary)|by mouth|(?:as an? )?single dose|(?:equally )?divided(?: doses)?',
    // "x5", "q8h" and "t.d.s."
    raw`[xq](?=\d)|(?:[a-z]\.)+[a-z]?(?![a-z])`,
    // "B12" is a word, and "amlodipine2.5mg" three.
    raw`[a-zµμ]+(?:-?\d+(?![\d.,]|[mcµμ]?g\b))?|\S`,
  ].join('|'),
  'gi',
);

/** A word that isn't known yet goes into its list. The first list that it is in counts. */
const KINDS = Object.entries({
  course: [raw`\d+(-\d+)?/(7|52|12)`],
  figure: [raw`(\w+ )?[^a-z]*[\d¼½¾]|one|two|three|four|five|six|seven|eight|nine|ten|twelve|fourteen|half|i{1,3}`],
  unit: [
    'm?c?g|[µμ]g|gms?|(micro|milli)?grams?|m?ls?|lit(re|er)s?|cc|tsp|mmol|meq|mega|million|m?iu|m?u|units?',
    'tab(let)?s?|cap(sule)?s?|sachets?|amp(oule)?s?|vials?|suppositor(y|ies)|pessar(y|ies)|patch(es)?|puffs?|inhalations|drops?|sprays?',
    'syrup|suspension|solution|inhaler',
  ],
  often: [
    'od|qd|ow|eod|bds?|bid|tds|tid|qds|qid|q?hs|stat|mane|nocte|[ap]m|once|twice|thrice|.*single dose',
    'mornings?|noon|evenings?|night|bedtime|((mon|tues|wednes|thurs|fri|satur|sun)day|mon|tue|wed|thu|fri|sat|sun)s?',
  ],
  meal: ['food|meals?|feeds?|breakfast|lunch|dinner|supper|stool|[ap]c'],
  daily: ['(dai|hour|night|week|fortnight|month)ly|dly|hrly|wkly|.*divided.*'],
  hour: ['h|hrs?|hours?|min(ute)?s?'],
  day: ['d|days?|nights|weeks?|wks?|fortnights?|months?|mths?|years?'],
  where: ['eyes?|ears?|nostrils?'],
  // These have a place of their own in a prescription: how a drug is given, and that it is taken as needed.
  given: [
    'po|iv|im|sc|sl|p[rv]|(or|sublingu|vagin|rect)al(ly)?|(subcutaneous|intravenous|intramuscular)(ly)?|by mouth|slowly|neb|nebuli[sz]ed|inhaled|chewed|via|spacer',
    'taken?|given|only|frequency|duration|course',
    'retard|[smx]r|modified|extended|slow|release|prn.*|.* (needed|required|necessary)',
  ],
  x: ['[x×*]'],
  times: ['times?'],
  to: ['[-–]|to|or'],
  and: ['and|[+&]'],
  per: ['/|per'],
  every: ['every|each|q|other|alternate'],
  an: ['an?'],
  for: ['for'],
  if: ['if|as|when|by'],
  until: ['until|till'],
  at: ['at|in|into|on|over|the|of|with|before|after|both|left|right|affected|loose'],
  beside: [
    'max(imum)?|exceed|than|target|above|below|[<>≤≥]',
    'review|reassess|recheck|check|monitor|up|stop|avoid|no|drink|dispense',
  ],
  change: ['then|repeat|taper(ed|ing)?|titrate|alternating|wean|follow(ed)?|thereafter|doses?'],
  open: [raw`[([]`],
  close: [raw`[)\]]`],
  sign: ['[,;:.]'],
}).map(([kind, lists]) => ({ kind, words: new RegExp(`^(${lists.join('|')})$`) }));

export interface PlanWord {
  kind: string;
  /** With the blank before it. */
  text: string;
  start: number;
}

export const wordsOf = (line: string): PlanWord[] =>
  [...line.matchAll(WORD)].map(({ index, 0: word }) => {
    const plain = word.toLowerCase().replace(/(?<=[a-z])\./g, '');
    const { kind = 'word' } = KINDS.find(({ words }) => words.test(plain)) ?? {};
    return { kind, text: /\s$/.test(line.slice(0, index)) ? ` ${word}` : word, start: index };
  });

/** As a sentence, with a blank behind each. */
export const kindsOf = (words: PlanWord[]): string => words.map(({ kind }) => `${kind} `).join('');

/** The words that a pattern of kinds stands for. */
export function find(pattern: RegExp, words: PlanWord[]): PlanWord[] {
  const kinds = kindsOf(words);
  const found = pattern.exec(kinds);
  const countIn = (part: string) => part.split(' ').length - 1;
  const first = countIn(kinds.slice(0, found?.index));
  return found ? words.slice(first, first + countIn(found[0])) : [];
}

/** As they stand in the line, but for what parts them from the rest. */
export function textOf(words: PlanWord[]): string {
  const said = words.map(({ text }) => text).join('');
  const whole = /\(.*\)/.test(said) ? said : said.replace(/[()]/g, '');
  return whole.replace(/^(?:[\s,;:/–-]|\.(?!\d)|and |or |in the |(?:as )?an? )+|[\s,;:.–-]+$/gi, '');
}
