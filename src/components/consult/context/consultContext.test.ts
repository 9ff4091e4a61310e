import { extractBrief } from '@/components/queue/brief/intakeBrief';

import { deriveConsultContextMeta, resolveConsultClinicalContext } from './consultContext';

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
    intake: {
      allergies: [
        'N/A',
        { allergen: 'Latex', description: 'Rash' },
        'No NSAIDs',
        'Not known',
        'No food or drug allergies',
      ],
    },
    liveIntakeMissingDomains: ['Red-Flags'],
    intakeHistoryGaps: [{ domain: 'onset' }, null],
  };
  const meta = deriveConsultContextMeta(consult, { allergies: ['Penicillin'] }, brief);
  expect(meta.extraConsultMissingDomains).toEqual(['onset']);
  expect(resolveConsultClinicalContext({ consult, brief, vitalEntries: [], pocTests: [], ...meta })).toMatchObject({
    staffObservations: 'Pale',
    allergies: ['Penicillin', 'Latex', 'No NSAIDs'],
    historyGaps: ['red_flags', 'Red-Flags', 'onset'],
    completenessPercent: 100,
    intakeComplete: false,
  });
});

test('a gap that has a label is not named again by its code', () => {
  const intakeHistoryGaps = [{ domain: 'hpi.severity', label: 'Symptom Severity' }];
  const brief = { ...extractBrief({}), missingDomains: ['hpi.severity'] };
  expect(deriveConsultContextMeta({ intakeHistoryGaps }, {}, brief)).toMatchObject({
    mergedMissingDomains: ['Symptom Severity'],
    extraConsultMissingDomains: [],
  });
});
