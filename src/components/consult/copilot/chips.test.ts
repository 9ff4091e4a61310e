import { readVitals } from '@/core/rules/clinical/vitals';

import { chipsFor } from './chips';
import { readDdx } from './ddx';

const ddx = readDdx({
  differentials: [{ diagnosis: 'Malaria' }, { diagnosis: { name: 'Typhoid' } }],
  managementPlans: [{ investigations: [{ name: 'FBC' }], treatment: [{ intervention: 'ACT' }] }],
});
const vitals = readVitals({ bloodPressure: { systolic: 150 }, hr: 0, temp: 38 });
const advice = { ddx, vitals, activeFlags: ['Falls'], redFlags: [], missingDomains: [] };

test.each([
  ['doctor', 'diagnosis', ['+ Set Dx: Malaria', '+ Set Dx: Typhoid']],
  ['doctor', 'soap_o', ['+ Insert Vitals (Temp 38°C)', '+ Insert Normal Exam Findings']],
  ['doctor', 'notes', ['+ Order Lab: FBC', '+ Prescribe: ACT', '+ Follow-up in 1 week']],
  ['midwife', 'vitals', ['+ Set Dx: Malaria', '+ Order Lab: FBC', '+ Prescribe: ACT']],
  ['theatre_nurse', 'diagnosis', ['+ Flag Abnormal BP', '+ Insert Triage Note', '+ Suggest Escalation (Falls)']],
])('a %s is offered for %s: %j', (role, targetField, labels) => {
  expect(chipsFor({ role, targetField, advice }).map(({ label }) => label)).toEqual(labels);
});
