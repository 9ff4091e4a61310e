/*
 * Pins the scoring of vital signs: the points at each band edge, the sum and its risk band, when a
 * server's score replaces the local one, and what a badge says when signs are missing. The tables
 * feed a reading through calculateClientNews2, and the later tests pass the resulting score on to
 * news2BadgeTone and news2ClinicalResponse.
 */
import { calculateClientNews2, news2BadgeTone, news2ClinicalResponse } from './news2';

// Both edges of every band of the published chart.
test.each([
  ['respiratoryRate', [8, 9, 11, 12, 20, 21, 24, 25], [3, 1, 1, 0, 0, 2, 2, 3]],
  ['oxygenSaturation', [91, 92, 93, '94%', 95, 96], [3, 2, 2, 1, 1, 0]],
  [
    'bloodPressure',
    ['90/60', '91/60', '100/', '101', '110/70', '111/70', '219/99', '220/110'],
    [3, 2, 2, 1, 1, 0, 0, 3],
  ],
  ['heartRate', [40, 41, 50, 51, 90, 91, 110, 111, 130, 131], [3, 1, 1, 0, 0, 1, 1, 2, 2, 3]],
  ['temperature', [35, 35.1, 36, 36.1, 38, 38.1, 39, 39.1], [3, 1, 1, 0, 0, 1, 1, 2]],
  ['consciousness', ['A', 'Alert', '', null, 'confused'], [0, 0, 0, 0, 3]],
  ['supplementalOxygen', [true, 'true', false], [2, 0, 0]],
  ['heartRate', ['', 'fast', null, NaN, [30], { value: 30 }], [0, 0, 0, 0, 0, 0]],
  ['bloodPressure', [85, '/60'], [0, 0]],
])('%s of %j scores %j', (sign, values, scores) => {
  // Each value is scored as a reading with that one sign, so the total is the sign's own points:
  // signs that are absent add 0. A systolic of '101' is above 100 but within 110, hence 1.
  expect(values.map((value) => calculateClientNews2({ [sign]: value }).score)).toEqual(scores);
});

test('the parameters add up, and name themselves in the order of the chart', () => {
  const worst = {
    temperature: 34.5,
    consciousness: 'Pain',
    heartRate: 140,
    bloodPressure: '80/40',
    supplementalOxygen: true,
    oxygenSaturation: 85,
    respiratoryRate: 30,
  };
  // In chart order the points are 3 + 3 + 2 + 3 + 3 + 3 + 3 = 20. The input lists its signs in
  // another order, so the triggers prove that the order comes from the scoring.
  expect(calculateClientNews2(worst)).toEqual({
    score: 20,
    riskBand: 'high',
    triggers: [
      'Severe tachypnea (RR 30/min)',
      'Severe hypoxia (SpO2 85%)',
      'Supplemental oxygen prescribed',
      'Severe hypotension (SBP 80 mmHg)',
      'Severe tachycardia (HR 140 bpm)',
      'Altered consciousness (Pain)',
      'Hypothermia (34.5°C)',
    ],
    missing: [],
  });
});

// A single sign worth 3 lifts a low total to low-medium: 35 bpm alone does so, while 2 + 2 = 4
// stays low. A server score of 4 replaces the local 3 and drops that flag; the string '9' is not a
// number and is ignored.
test.each([
  [{ heartRate: 35 }, 3, 'low-medium'],
  [{ heartRate: 120, respiratoryRate: 22 }, 4, 'low'],
  [{ heartRate: 35, respiratoryRate: 22 }, 5, 'medium'],
  [{ heartRate: 35, news2: { score: 4 } }, 4, 'low'],
  [{ heartRate: 35, news2: { score: '9' } }, 3, 'low-medium'],
])("%j is %i, %s: only the server's number wins", (reading, score, riskBand) => {
  expect(calculateClientNews2(reading)).toMatchObject({ score, riskBand });
});

test('a score that lacks a sign never passes for a good one, whoever worked it out; a high one stays high', () => {
  const well = { heartRate: 70, respiratoryRate: 15, oxygenSaturation: 97, temperature: 36.8, bloodPressure: '120/80' };
  const label = (reading: object) => {
    const { score, missing } = calculateClientNews2({ ...reading });
    return [news2BadgeTone(score, !missing.length).label, ...missing];
  };
  // The label comes first and the missing signs follow, so a complete reading yields the label
  // alone.
  expect(label(well)).toEqual(['NEWS2 0 · Normal']);
  expect(label({ ...well, respiratoryRate: 'not seen' })).toEqual(['NEWS2 incomplete', 'respiratory rate']);
  // '/80' begins with no number, so the pressure counts as missing even though the server supplied
  // a score.
  expect(label({ ...well, bloodPressure: '/80', news2: { score: 2 } })).toEqual(['NEWS2 incomplete', 'blood pressure']);
  expect(label({ ...well, temperature: '', news2: { score: 7 } })).toEqual(['NEWS2 7 · High Risk', 'temperature']);
});

test.each([
  [0, 'Normal', 'Standard'],
  [1, 'Low Risk', 'Routine'],
  [4, 'Low Risk', 'Routine'],
  [5, 'Medium Risk', 'Urgent'],
  [6, 'Medium Risk', 'Urgent'],
  [7, 'High Risk', 'Emergency'],
])('a score of %i is %s', (score, risk, response) => {
  // The scores sit on both sides of the thresholds 1, 5 and 7.
  expect(news2BadgeTone(score).label).toBe(`NEWS2 ${score} · ${risk}`);
  expect(news2ClinicalResponse(score)).toMatch(new RegExp(`^${response}`));
});
