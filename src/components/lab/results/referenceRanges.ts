/** Each range with the names that it goes by. The order decides between names that only resemble a test's. */
const RANGES: [range: string, ...names: string[]][] = [
  ['Hb 13-17 g/dL (M), 12-15 g/dL (F)', 'fbc', 'full blood count'],
  ['70-110 mg/dL (fasting)', 'glucose', 'fasting blood glucose', 'blood glucose'],
  ['Negative', 'malaria', 'malaria rdt', 'malaria rapid test'],
  ['Non-reactive', 'hiv', 'hiv 1/2'],
  ['Total chol <200 mg/dL, LDL <100 mg/dL', 'lipid panel', 'lipid'],
  ['ALT 7-56 U/L, AST 10-40 U/L', 'lft', 'liver function test'],
  ['Creatinine 0.6-1.2 mg/dL, Urea 7-20 mg/dL', 'kft', 'kidney function test'],
  ['Negative (Widal <1:80)', 'typhoid', 'typhoid test'],
  ['Negative (TO <1:80, TH <1:160)', 'widal'],
  ['Negative (non-pregnant)', 'pregnancy', 'pregnancy test'],
  ['Non-pregnant <5 mIU/mL', 'hcg'],
  ['Negative for glucose, protein, blood', 'urinalysis'],
  ['Negative', 'covid-19', 'covid rapid antigen'],
];

export const LAB_STANDARD_REFERENCE_RANGES = RANGES.flatMap(([range, ...keys]) => keys.map((key) => ({ key, range })));

/** The standard range of a test, or nothing. A short name must begin a word: "Na" is no pregnancy test. */
export function lookupReferenceRange(testName: string): string {
  const name = testName.trim().toLowerCase();
  const resembles = (key: string) => name.includes(key) || (name.length >= 3 && ` ${key}`.includes(` ${name}`));
  const row =
    LAB_STANDARD_REFERENCE_RANGES.find(({ key }) => key === name) ??
    LAB_STANDARD_REFERENCE_RANGES.find(({ key }) => resembles(key));
  return row?.range ?? '';
}
