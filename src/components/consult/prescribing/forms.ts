export const MEDICATION_FORMS = [
  'Tablet',
  'Capsule',
  'Syrup',
  'Suspension',
  'Injection',
  'Topical / Cream',
  'Drops',
  'Inhaler',
  'Suppository',
  'Sachet / Powder',
  'Other',
];

const TOLD_BY: [words: RegExp, form: string][] = [
  [/inhaler|\binhalations\b|\bpuffs?\b/i, 'Inhaler'],
  [/syrup|\bsyr\b/i, 'Syrup'],
  [/suspension|\bsusp\b/i, 'Suspension'],
  [/cream|\bgel\b|ointment/i, 'Topical / Cream'],
  [/drops?\b/i, 'Drops'],
  [/injection|insulin|intra(venous|muscular)|subcutaneous|\b(inj|i\.?v|i\.?m|s\.?c)\b/i, 'Injection'],
  [/capsule|\bcaps?\b/i, 'Capsule'],
  [/suppositor/i, 'Suppository'],
  [/sachet|powder/i, 'Sachet / Powder'],
];

/** As far as a drug's name and dose tell it. */
export const formOf = (words: string): string => TOLD_BY.find(([told]) => told.test(words))?.[1] ?? 'Tablet';
