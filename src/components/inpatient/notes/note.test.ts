import { readNote } from './note';

test.each([
  [{ content: 'Seen', findings: 'Febrile', plan: 'Cultures' }, ['Seen', 'Febrile', 'Cultures']],
  [{ findings: 'Febrile', plan: 'Cultures' }, ['Febrile', 'Cultures']],
  [{ findings: ' ', plan: 'Cultures' }, ['Cultures']],
])('all that a doctor wrote is shown, and once: %j', (note, shown) => {
  const { body, findings, plan } = readNote(note);
  expect([body, findings, plan].filter(Boolean)).toEqual(shown);
});
