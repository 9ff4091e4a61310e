/** A medication that fills a row of the prescription before the doctor has looked at it. */
export interface MedicationDraft {
  name: string;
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

const FORMS: [words: RegExp, form: string][] = [
  [/inhaler|puff/i, 'Inhaler'],
  [/syrup/i, 'Syrup'],
  [/suspension/i, 'Suspension'],
  [/cream|gel|ointment/i, 'Topical / Cream'],
  [/drop/i, 'Drops'],
  [/injection|\biv\b|\bim\b/i, 'Injection'],
  [/capsule|cap\b/i, 'Capsule'],
  [/sachet|powder/i, 'Sachet / Powder'],
];

const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join('|'), 'i');

// "ors" only as a word: torsemide is no rehydration salt, and an over-the-counter prescription skips the review.
const OVER_THE_COUNTER = anyOf(
  /paracetamol|acetaminophen|ibuprofen|artemether|lumefantrine|\bors\b|oral rehydration|zinc/,
  /cetirizine|loratadine|multivitamin|vitamin c|antacid|folic acid|ferrous/,
);

// A dose cut short is another dose: ".5mg" is not 5mg, "1,000mg" not 000mg, "1-2 tablets" not 2, "15mg/kg" not 15mg.
const NUMBER = /(?:\b\d+(?:,\d{3})*(?:[.,]\d+)?|\B\.\d+)/.source;
const UNIT = /(?:mg|g|mcg|ml|iu|puffs?|drops?|tablets?|capsules?)\b/.source;
const PER = /(?:\s*\/\s*(?:\d+(?:\.\d+)?\s*)?[a-z]+\d?)*/.source;
const DOSE = new RegExp(`${NUMBER}(?:[/–-]${NUMBER})?\\s*${UNIT}${PER}`, 'i');

const COUNT = /(?:once|twice|thrice|(?:\d+|two|three|four|five|six)\s*(?:times?|x))[\s-]*/.source;

const FREQUENCY = anyOf(
  new RegExp(`\\b(${COUNT})?daily\\b|\\b${COUNT}(a|per) day\\b`),
  /\b(bd|bid|tid|tds|qid|qds|q\d+h|every\s+\d+\s*(to\s*\d+\s*)?hours?)\b/,
  /\b(prn|as needed|nocte|nightly|at bedtime|morning|mane)\b/,
);

const LESS_THAN_DAILY = anyOf(
  new RegExp(`\\b(${COUNT})?(weekly|monthly)\\b|\\b${COUNT}(a|per) (week|month)\\b`),
  /\b(every (other day|week|month)|alternate days)\b/,
);

const DURATION = /\b(?:for\s*)?(\d+\s*(?:day|week|month)s?)\b/i;

/** One treatment line of an AI plan, such as "Amoxicillin 500mg three times daily for 5 days", as a draft. */
export function parseInterventionToMedication(intervention: string, details = ''): MedicationDraft {
  const line = intervention.trim();
  const isPrn = /prn|as needed|when required/i.test(line) || /prn/i.test(details);
  const dose = DOSE.exec(line);
  const head = dose?.index ? line.slice(0, dose.index).trim() : line.split(/[-–,;:]/)[0]?.trim() || line;
  const name = head.replace(/^(tab|cap|inj|syr)\.?\s+/i, '').trim();
  return {
    name: name || line,
    form: FORMS.find(([words]) => words.test(line))?.[1] ?? 'Tablet',
    dosage: dose?.[0] ?? '',
    frequency: frequencyOf(line) ?? (isPrn ? 'PRN as needed' : ''),
    duration: DURATION.exec(line)?.[1] ?? '5 days',
    notes: details || (isPrn ? 'Take as needed for symptoms' : undefined),
    dosingType: isPrn ? 'prn' : 'fixed',
    isOtc: OVER_THE_COUNTER.test(name),
    refillType: isPrn ? 'continuous_prn' : 'one_time',
    refillsAllowed: '0',
  };
}

/**
 * A line that speaks of both days and weeks keeps all of those words, for the doctor to settle: "in the morning, once
 * weekly" is not "morning", and "daily, INR weekly" not "weekly".
 */
function frequencyOf(line: string): string | undefined {
  const found = [FREQUENCY, LESS_THAN_DAILY].map((words) => words.exec(line)).filter((match) => match !== null);
  if (!found.length) return undefined;
  const start = Math.min(...found.map(({ index }) => index));
  return line.slice(start, Math.max(...found.map((match) => match.index + match[0].length)));
}
