import { readConsultation } from './consultation';

test.each([
  [{ triageCategory: 'routine', esiLevel: 2 }, 'emergency'],
  [{ triageCategory: 'urgent' }, 'urgent'],
  [{}, undefined],
])('triage of %j reads %s', (triage, band) => expect(readConsultation(triage).triageBand).toBe(band));

test('without notes the editor starts from the SOAP note', () => {
  const soapNote = { plan: 'Rest', subjective: 'Cough' };
  expect(readConsultation({ notes: ' ', soapNote }).note).toBe('SUBJECTIVE\nCough\n\nPLAN\nRest');
});
