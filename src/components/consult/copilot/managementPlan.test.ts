import { buildAcceptDraftPayload, buildManagementPlanDraft } from './managementPlan';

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
