import { lookupReferenceRange } from './referenceRanges';

test.each([
  [' Full Blood Count ', 'Hb 13-17 g/dL (M), 12-15 g/dL (F)'],
  ['Fasting Blood Glucose (FBS)', '70-110 mg/dL (fasting)'],
  ['Typhoid (Widal)', 'Negative (Widal <1:80)'],
  ['Lip', 'Total chol <200 mg/dL, LDL <100 mg/dL'],
  ...['Na', 'K', 'Li', 'AST', '', 'Unknown test'].map((name) => [name, '']),
])('"%s" has the range "%s"', (name, range) => expect(lookupReferenceRange(name)).toBe(range));
