import { readConsultation } from './consultation';

test.each([
  [{ triageCategory: 'routine', esiLevel: 2 }, 'emergency'],
  [{ triageCategory: 'urgent' }, 'urgent'],
  [{}, undefined],
])('triage of %j reads %s', (triage, band) => expect(readConsultation(triage).triageBand).toBe(band));
