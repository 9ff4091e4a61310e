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

// What follows a "/" belongs to the dose: 15mg/kg is not 15mg.
const DOSE =
  /\b\d+(\.\d+)?(\/\d+(\.\d+)?)?\s*(mg|g|mcg|ml|iu|puffs?|drops?|tablets?|capsules?)\b(\s*\/\s*(\d+(\.\d+)?\s*)?[a-z]+\d?)*/i;

const FREQUENCY = anyOf(
  /\b((once|twice|thrice|(\d+|two|three|four|five|six)\s*(times?|x))\s*)?daily\b/,
  /\b(bd|bid|tid|tds|qid|qds|q\d+h|every\s+\d+\s*(to\s*\d+\s*)?hours?)\b/,
  /\b(prn|as needed|nocte|nightly|at bedtime|morning|mane)\b/,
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
    frequency: FREQUENCY.exec(line)?.[0] ?? (isPrn ? 'PRN as needed' : ''),
    duration: DURATION.exec(line)?.[1] ?? '5 days',
    notes: details || (isPrn ? 'Take as needed for symptoms' : undefined),
    dosingType: isPrn ? 'prn' : 'fixed',
    isOtc: OVER_THE_COUNTER.test(name),
    refillType: isPrn ? 'continuous_prn' : 'one_time',
    refillsAllowed: '0',
  };
}
