import { extractBrief } from '@/components/queue/brief/intakeBrief';

import { readConsultation } from '../workspace/consultation';
import { readPatientSummary } from '../workspace/patientSummary';
import { signsOf, vitalsOf } from './signs';

const at = (time: string) => `2026-12-26T${time}:00Z`;
const signs = (vitals: object | undefined, latest?: object, brief?: object) =>
  vitalsOf(signsOf(readConsultation({ createdAt: at('07:00'), vitals }), extractBrief(brief), latest));

test.each([
  [
    'the newest of each counts, under whichever name',
    signs(
      { bloodPressure: '120/80', temp: 36.5, recordedAt: at('08:00') },
      { vitals: { bp: '82/50' }, recordedAt: at('10:00') },
    ),
    { bloodPressure: '82/50', temperature: '36.5' },
  ],
  [
    'one new temperature hides nothing that the intake knows',
    signs({ temp: 39.2, recordedAt: at('08:00') }, undefined, { vitals: { temp: 37, spo2: 82 } }),
    { temperature: '39.2', oxygenSaturation: '82' },
  ],
  [
    "last month's pressure is none of today's",
    signs(undefined, { bp: '152/94', recordedAt: '2026-11-24T08:00:00Z' }),
    { bloodPressure: '' },
  ],
  ['a reading without a time may be of today', signs(undefined, { bp: '190/115' }), { bloodPressure: '190/115' }],
])('%s', (_, vitals, expected) => expect(vitals).toMatchObject(expected));

test('the latest of the recent readings is told by its time, whichever way round they are listed', () => {
  const [morning, noon] = [
    { bp: '120/80', date: at('08:00') },
    { bp: '82/50', date: at('12:00') },
  ];
  for (const recentVitals of [
    [morning, noon],
    [noon, morning],
  ]) {
    expect(readPatientSummary({ recentVitals }).latestVitals).toBe(noon);
  }
});
