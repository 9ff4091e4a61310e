import { extractBrief } from '@/components/queue/brief/intakeBrief';

import { Refusal } from '../../../../dev/server/api';
import { StandIn } from '../../../../dev/server/standIn';
import { deriveConsultContextMeta, extractExistingConsultNote, resolveConsultClinicalContext } from './consultContext';
import { fetchConsultOrdersData } from './consultOrders';
import { buildAcceptDraftPayload, buildManagementPlanDraft } from './managementPlan';
import { mergeComputedDdx } from './merges';

test('the pinned context passes over answers that say nothing, and names each gap and allergy once', () => {
  const brief = {
    ...extractBrief({}),
    nurseNotes: 'Pale',
    missingDomains: ['red_flags'],
    completeness: { percent: 120.2 },
  };
  const consult = {
    staffObservations: ' Nothing else reported ',
    allergies: 'Penicillin',
    intake: { allergies: ['N/A', { name: 'Latex' }] },
    liveIntakeMissingDomains: ['Red-Flags'],
    intakeHistoryGaps: [{ domain: 'onset' }, null],
  };
  const meta = deriveConsultContextMeta(consult, { allergies: ['Penicillin'] }, brief);
  expect(meta.extraConsultMissingDomains).toEqual(['onset']);
  expect(resolveConsultClinicalContext({ consult, brief, vitalEntries: [], pocTests: [], ...meta })).toMatchObject({
    staffObservations: 'Pale',
    allergies: ['Penicillin', 'Latex'],
    historyGaps: ['red_flags', 'Red-Flags', 'onset'],
    completenessPercent: 100,
    intakeComplete: false,
  });
});

test('without notes the editor starts from the SOAP note', () => {
  const soapNote = { plan: 'Rest', subjective: 'Cough' };
  expect(extractExistingConsultNote({ notes: ' ', soapNote })).toBe('SUBJECTIVE\nCough\n\nPLAN\nRest');
});

test('an accepted plan becomes text for the note and drafts for the prescription', () => {
  const plan = {
    forDiagnosis: 'Malaria',
    investigations: [{ name: 'FBC', reason: '' }],
    treatment: [{ intervention: 'Paracetamol 1g tds', details: 'for fever' }],
    followUp: '',
    patientEducation: [],
  };
  const { planText, meds } = buildManagementPlanDraft(plan);
  expect(planText).toBe('Investigations:\n• FBC\n\nTreatment / Pharmacotherapy:\n• Paracetamol 1g tds (for fever)');
  expect(buildAcceptDraftPayload(plan, meds, planText, 'Note').selectedMedications).toMatchObject([
    { name: 'Paracetamol', instructions: 'for fever', refillType: 'one_time', allowedRefills: 0 },
  ]);
});

test('a computed differential replaces what it speaks of, an empty list and a "no" included', () => {
  const held = { differentials: [{}], alerts: ['Sepsis'], overallAssessment: 'Unwell', insufficientHistory: true };
  const computed = { differentials: [], overallAssessment: '', insufficientHistory: false, generatedAt: 'now' };
  expect(mergeComputedDdx(held, computed)).toEqual({
    ...held,
    differentials: [],
    managementPlans: [],
    insufficientHistory: false,
  });
});

test("the doctor's own prescriptions never stand in for the patient's", async () => {
  const server = new StandIn();
  globalThis.fetch = server.fetch as typeof fetch;
  server.answer('GET /patients/prescriptions', [{ id: 'own' }]);
  server.answer('GET /patient-lab/my-orders', [{ id: 'own' }, { id: 'ordered', consultationId: 'con-6' }]);
  server.answer('GET /consultations/:id/patient-summary', new Refusal(500, 'Down'));
  const held = {
    activePrescriptions: [{ id: 'a', consultationId: 'con-6' }, { id: 'b', consultationId: 'con-1' }, { id: 'c' }],
  };
  expect(await fetchConsultOrdersData('con-6', 'pat-15', held)).toMatchObject({
    rx: [{ id: 'a' }, { id: 'c' }],
    labs: [{ id: 'ordered' }],
    summary: undefined,
  });
});
