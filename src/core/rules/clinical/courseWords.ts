/** What clinicians write for how often and how long. It is read in full or not at all: a guess would be dispensed. */

const NUMBERS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine', 'ten'];
const NUMBER_WORD = new RegExp(`\\b(?:${NUMBERS.join('|')})\\b`, 'g');

/** "T.D.S." as "tds", and "Five days" as "5 days". */
export const plainWords = (words: string): string =>
  words
    .toLowerCase()
    .replace(/\b([a-z])\.(?=[a-z]\b)/g, '$1')
    .replace(/[,;()]+(?!\d)|\.(?!\d)/g, ' ')
    .replace(/–/g, '-')
    .replace(NUMBER_WORD, (word) => String(NUMBERS.indexOf(word) + 1))
    .replace(/\s+/g, ' ')
    .trim();

/** "5/7" is five days, "2/52" two weeks and "1/12" a month. */
const DAYS_PER: [unit: RegExp, days: number][] = [
  [/^(days?|d|nights?|\/ ?7)$/, 1],
  [/^(weeks?|wks?|\/ ?52)$/, 7],
  [/^fortnights?$/, 14],
  [/^(months?|mths?|mo|\/ ?12)$/, 30],
  [/^(years?|yrs?)$/, 365],
  [/^(hours?|hrs?)$/, 1 / 24],
];

/** Days of treatment. */
export function daysOfCourse(duration: string): number | undefined {
  if (/ongoing/i.test(duration)) return 30;
  if (/until finished/i.test(duration)) return 5;
  // When the patient is seen again doesn't change how long the drug is taken.
  const course = plainWords(duration).replace(/ (then )?(review|follow[ -]?up|reassess|recheck)\b.*$/, '');
  const [, count = '1', unit = 'unread'] =
    /^(?:(?:for|over|x) ?)?(?:an? |(\d+(?:\.\d+)?)[ -]?|(?=\w))(.*)$/.exec(course) ?? [];
  if (/^\d+$/.test(course)) return Number(course) || undefined;
  const days = Number(count) * (DAYS_PER.find(([words]) => words.test(unit))?.[1] ?? 0);
  return (unit.startsWith('h') ? days : Math.round(days)) || undefined;
}

/** So many doses in so many days. */
export interface Rate {
  doses: number;
  days: number;
}

/** A single dose, however long the course. */
const ONLY_ONCE: Rate = { doses: 1, days: Infinity };

/** Everything that says how often, said in one way: "3 times every 1 day". */
const SAID_ALIKE: [words: RegExp, alike: string][] = [
  [
    /\b(((\d+-)?\d+ min(ute)?s? |1 hour )?(with|before|after|on) (an |the |each )?((fatty|evening|main) )?(food|meals?|breakfast|lunch|dinner|supper|eating|empty stomach)(?! and (at|before|after))|with (water|milk)|[ap]c)\b/g,
    ' ',
  ],
  [/\b(orally|by mouth|po|iv|im|sc)\b/g, ' '],
  [/\bonce\b/g, '1 times'],
  [/\btwice\b/g, '2 times'],
  [/\bthrice\b/g, '3 times'],
  [/\b(\d+) ?(x|times?)(?![a-z])/g, '$1 times'],
  [/\b(od|qd|dly)\b/g, 'daily'],
  [/\b(ow|wkly)\b/g, 'weekly'],
  [/\beod\b/g, 'every 2 days'],
  [/\b(bd|bds|bid)\b/g, '2 times daily'],
  [/\b(tds|tid)\b/g, '3 times daily'],
  [/\b(qds|qid)\b/g, '4 times daily'],
  [/\b(\d+)[ -]?(hourly|hrly)\b/g, 'every $1 hours'],
  [/\b(?:q|every) ?(\d+) ?(h|hrs?)\b/g, 'every $1 hours'],
  [/\b(every other|(on )?alternate)\b/g, 'every 2'],
  [/\b(every )?fortnight(ly)?\b/g, 'every 2 weeks'],
  [/\bhourly\b/g, 'every hour'],
  [/\b(\d+)[ -]?(week|month)ly\b/g, 'every $1 $2s'],
  [/\bdaily\b/g, 'every day'],
  [/\b(week|month)ly\b/g, 'every $1'],
];

const EVERY =
  /(?:\b(\d+)(?: times[- ]?| ))?(?:\b(?:every|each|per|an?|in)\b|\/) ?(?:(\d+) )?(hour|day|night|week|month)s?\b/g;
const SO_OFTEN = /\b(\d+) times\b/g;
const WEEKDAY = /\b(mon|tues?|wed(nes)?|thu(rs)?|fri|sat(ur)?|sun)(days?)?\b/g;
const TIME_OF_DAY = /\b(mane|mornings?|noon|midday|afternoons?|evenings?|nocte?|nights?|nightly|bedtime|q?hs)\b/g;
const AS_NEEDED = /\b(prn|(as|when|if) (needed|required|necessary))\b/g;
const JOINING = /\b(and|et|at|in|on|the|every|each)\b|[\s,&/+-]/g;

/** A month is a twelfth of a year here, so that a year of monthly doses has twelve. */
const DAYS_IN: Record<string, number> = { hour: 1 / 24, day: 1, night: 1, week: 7, month: 365.25 / 12 };

/** How often a dose is taken. */
export function rateOf(frequency: string, isPrn = false): Rate | undefined {
  const written = plainWords(frequency);
  if (!written) return { doses: isPrn ? 2 : 1, days: 1 };
  if (/^(stat|single dose|once only)$/.test(written)) return ONLY_ONCE;
  let rest = SAID_ALIKE.reduce((words, [one, alike]) => words.replace(one, alike), written);
  const take = (words: RegExp) => {
    const found = [...rest.matchAll(words)];
    rest = rest.replace(words, ' ');
    return found;
  };
  const isAsNeeded = take(AS_NEEDED).length > 0;
  const rates = take(EVERY).map(([, doses = 1, count = 1, unit = '']) =>
    byTheDay(Number(doses), Number(count) * (DAYS_IN[unit] ?? 0)),
  );
  const weekdays = take(WEEKDAY).length;
  if (weekdays) rates.push({ doses: weekdays, days: 7 });
  const [count, ...counts] = take(SO_OFTEN).map(([, doses]) => Number(doses));
  const times = take(TIME_OF_DAY).length;
  if (rest.replace(JOINING, '') || counts.length) return undefined;

  const [rate, ...others] = rates;
  // "Once on Mondays", "once at night": the rest says how often.
  const isCounted = count === undefined || count === 1;
  if (rate) {
    const agree = others.every(({ doses, days }) => doses === rate.doses && days === rate.days);
    const hasTimes = !times || times === rate.doses;
    const isReal = rate.days >= 1 && rate.doses >= 1 && rate.doses <= 24;
    return agree && hasTimes && isCounted && isReal ? rate : undefined;
  }
  if (times) return isCounted || count === times ? { doses: times, days: 1 } : undefined;
  if (count) return isCounted ? undefined : { doses: count, days: 1 };
  return isAsNeeded ? { doses: 2, days: 1 } : undefined;
}

/** Within a day the doses are even: every five hours is five a day. "Every 36 hours" has no whole days, and is refused. */
function byTheDay(doses: number, days: number): Rate {
  if (days < 1) return { doses: Math.round(doses / days), days: 1 };
  return { doses, days: Number.isInteger(days * 24) && days % 1 ? 0 : days };
}
