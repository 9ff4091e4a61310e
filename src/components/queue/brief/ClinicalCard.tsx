import { useState } from 'react';

import { labelOf } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Divider } from '@/ui/Divider';
import { Field } from '@/ui/fields/Field';
import { PressScale } from '@/ui/PressScale';
import { Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatChips } from '@/ui/StatChips';
import { Text } from '@/ui/Text';

import { type AppendToNote, vitalsText } from './briefNote';
import { formatDomainName } from './domains';
import type { IntakeBrief } from './intakeBrief';
import { NoteField } from './NoteField';

interface ClinicalCardProps {
  brief: IntakeBrief;
  hidesVitals?: boolean;
  onAppend?: AppendToNote;
}

/** The patient's story, from the complaint to the baseline history. */
export function ClinicalCard({ brief, hidesVitals, onAppend }: ClinicalCardProps) {
  const { vitals, vitalSignsToCheck, suggestedQuestions } = brief;
  // Who entered the intake's isn't known: of all together, only the caution is said.
  const isSaid = brief.vitalsEnteredBy === 'patient' || !vitals.some(({ isOfIntake }) => isOfIntake);
  return (
    <Card gap="md">
      {storyOf(brief).map(([label, section, text]) => (
        <NoteField key={label} label={label} section={section} text={text} onAppend={onAppend} />
      ))}
      {!hidesVitals && (
        <NoteField
          label={labelOf(VITALS_BY, isSaid && brief.vitalsEnteredBy, 'Vitals')}
          section="Vitals"
          text={vitalsText(brief)}
          shown={<StatChips items={vitals} />}
          onAppend={onAppend}
        />
      )}
      <NoteField label="Medications" section="Medications" text={brief.medications.join(', ')} onAppend={onAppend} />
      <NoteField label="Allergies" section="Allergies" text={brief.allergies.join(', ')} onAppend={onAppend} />
      {!hidesVitals && !vitals.length && vitalSignsToCheck.length > 0 && (
        <Field label="Vital signs to check" value={vitalSignsToCheck.join(', ')} />
      )}
      {suggestedQuestions.length > 0 && (
        <Stack gap="xs">
          <Text variant="label" muted>
            Suggested follow-up questions
          </Text>
          <Bullets lines={suggestedQuestions} />
        </Stack>
      )}
      {brief.history.length > 0 && <BaselineHistory brief={brief} onAppend={onAppend} />}
    </Card>
  );
}

const VITALS_BY = { care_team: 'Vitals (care-team entered)', patient: 'Vitals (patient entered)' };

const storyOf = (brief: IntakeBrief): [label: string, section: string, text?: string][] => [
  ['Chief complaint', 'Chief Complaint', brief.chiefComplaint],
  ['History of present illness', 'HPI', brief.hpi],
  ['Associated symptoms', 'Associated Symptoms', brief.associatedSymptoms.join(', ')],
  ['Nurse / staff observations', 'Staff / Nurse Notes', brief.nurseNotes],
  ['Additional patient notes for doctor', 'Additional Patient Notes', brief.additionalPatientNotes],
  ['Pertinent positives', 'Pertinent Positives', brief.pertinentPositives.join(', ')],
  ['Pertinent negatives', 'Pertinent Negatives', brief.pertinentNegatives.join(', ')],
  [
    'Pre-consultation treatment / self-medication',
    'Pre-Treatment / Self-Medication',
    brief.preTreatmentSelfMedication.join(', '),
  ],
];

function BaselineHistory({ brief: { history, historyProvenance = {} }, onAppend }: ClinicalCardProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Stack gap="xs">
      <Divider />
      <PressScale testID="toggle-baseline-history-btn" aria-expanded={isOpen} onPress={() => setOpen(!isOpen)}>
        <Row between top="md" bottom="md">
          <Text variant="label" grow>
            Baseline & Social History ({history.length})
          </Text>
          <Caption tone="primary" text={isOpen ? 'Hide ▲' : 'Show ▼'} />
        </Row>
      </PressScale>
      {isOpen && (
        <Stack>
          {history.map(({ label, value }) => (
            <NoteField key={label} label={label} section={label} text={value} onAppend={onAppend} />
          ))}
          <Remarks
            of={Object.entries(historyProvenance).map(([domain, source]) => `${formatDomainName(domain)}: ${source}`)}
          />
        </Stack>
      )}
    </Stack>
  );
}
