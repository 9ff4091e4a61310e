import { toDate } from '@/core/rules/time';
import { capitalised, plural, titleCase, toDisplayText } from '@/core/rules/words';
import { Field } from '@/ui/Field';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';

import { type PointOfCareTest, pocSummary, pocTypeLabel } from '../bedside/pointOfCare';
import type { ConsultContextMeta, VitalEntry } from '../context/consultContext';
import { Badges } from '../workspace/Badges';
import type { LongitudinalSynthesis } from '../workspace/patientSummary';
import { TitledCard } from '../workspace/TitledCard';

export function CallSummaryCard({
  callMode,
  callDurationSeconds,
  callDurationMinutes,
  callEndedAt,
}: ConsultContextMeta) {
  const seconds = Math.floor(callDurationSeconds);
  const duration = seconds > 0 ? `${Math.floor(seconds / 60)}m ${seconds % 60}s` : `${callDurationMinutes || 1} min`;
  return (
    <TitledCard
      title={callMode === 'audio' ? '📞 Audio Call Summary' : '📹 Video Call Summary'}
      badge={<StatusBadge label="Recorded" tone="success" />}
    >
      <Line name="Duration" text={duration} />
      <Line name="Modality" text={capitalised(callMode) || 'Video'} />
      <Line
        name="Ended"
        text={toDate(callEndedAt)?.toLocaleTimeString(undefined, { hour: '2-digit', minute: '2-digit' })}
      />
    </TitledCard>
  );
}

export function LongitudinalSynthesisCard({ synthesis }: { synthesis: LongitudinalSynthesis }) {
  const { isReturningPatient, visitCount, clinicalNarrative, lastVisitSummary, activeFlags } = synthesis;
  return (
    <TitledCard
      tone="primary"
      title={isReturningPatient ? 'Returning Patient Synthesis' : 'First-Time Patient Baseline'}
      badge={<StatusBadge label={visitCount > 0 ? plural(visitCount, 'prior visit') : 'New patient'} tone="info" />}
    >
      {!!clinicalNarrative && <Text>{clinicalNarrative}</Text>}
      <Line name="Last visit" text={lastVisitSummary} />
      <Chips texts={activeFlags.map((flag) => `⚠️ ${flag}`)} tone="warning" />
    </TitledCard>
  );
}

interface PointOfCareRecordsProps {
  vitalEntries: VitalEntry[];
  pocTests: PointOfCareTest[];
}

export const PointOfCareRecordsCard = ({ vitalEntries, pocTests }: PointOfCareRecordsProps) => (
  <TitledCard title="Point-of-care records">
    <Chips texts={vitalEntries.map(({ label, value }) => `${titleCase(label)} · ${value}`)} tone="neutral" />
    {pocTests.map((test, place) => (
      <Stack key={place} gap="none">
        <Text variant="label">{pocTypeLabel(test.type)}</Text>
        <Text muted>{pocSummary(test)}</Text>
      </Stack>
    ))}
  </TitledCard>
);

const INTAKE_LINES = [
  ['Complaint', 'presentingComplaint'],
  ['Associated Symptoms', 'associatedSymptoms'],
  ['Red Flags', 'redFlags'],
  ['PMH', 'pastMedicalHistory'],
  ['Medications', 'currentMedications'],
  ['Allergies', 'allergies'],
] as const;

/** What the health record and the intake knew before the brief. Nothing where they knew nothing. */
export function UpstreamContextCard(props: ConsultContextMeta & { missingDomainsToShow: string[] }) {
  const { ehrAllergies, ehrConditions, ehrMedications, consultIntake, nurseIntakeNotesText, missingDomainsToShow } =
    props;
  const lists = [ehrAllergies, ehrConditions, ehrMedications, missingDomainsToShow];
  if (!consultIntake && !nurseIntakeNotesText && !lists.flat().length) return null;
  return (
    <TitledCard title="Upstream Context & EHR Baseline">
      <Line name="EHR Allergies" text={ehrAllergies.join(', ')} tone="danger" />
      <Line name="EHR Chronic Conditions" text={ehrConditions.join(', ')} />
      <Line name="EHR Current Medications" text={ehrMedications.join(', ')} />
      {consultIntake && (
        <Field
          label="Structured Pre-Consultation Intake"
          value={INTAKE_LINES.map(([name, field]) => (
            <Line key={field} name={name} text={toDisplayText(consultIntake[field])} />
          ))}
        />
      )}
      {!!nurseIntakeNotesText && <Field label="Nurse / Triage Summary" value={nurseIntakeNotesText} />}
      <Line name="Missing History Domains" text={missingDomainsToShow.join(', ')} tone="warning" />
    </TitledCard>
  );
}

const Line = ({ name, text, tone }: { name: string; text?: string; tone?: Tone }) =>
  !!text && <Text tone={tone}>{`${name}: ${text}`}</Text>;

const Chips = ({ texts, tone }: { texts: string[]; tone: Tone }) =>
  texts.length > 0 && (
    <Row wrap gap="xs">
      <Badges texts={texts} tone={tone} />
    </Row>
  );
