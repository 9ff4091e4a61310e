import { knownOf } from '@/components/queue/brief/clinicalText';
import { toDate } from '@/core/rules/time';
import { capitalised, dots, titleCase, toDisplayText } from '@/core/rules/words';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Field } from '@/ui/fields/Field';
import { Marks } from '@/ui/Marks';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { pocSummary, pocLabel } from '../bedside/pointOfCare';
import type { ConsultContextMeta } from '../context/consultContext';
import { ageOf, type Sign } from '../context/signs';

export function CallSummaryCard(context: ConsultContextMeta) {
  const { callMode, callDurationSeconds, callDurationMinutes, callEndedAt } = context;
  const seconds = Math.floor(callDurationSeconds);
  const duration = seconds > 0 ? `${Math.floor(seconds / 60)}m ${seconds % 60}s` : `${callDurationMinutes || 1} min`;
  return (
    <Card gap="md">
      <CardHead title={callMode === 'audio' ? '📞 Audio Call Summary' : '📹 Video Call Summary'}>
        <StatusBadge label="Recorded" tone="success" />
      </CardHead>
      <Line name="Duration" text={duration} />
      <Line name="Modality" text={capitalised(callMode) || 'Video'} />
      <Line
        name="Ended"
        text={toDate(callEndedAt)?.toLocaleTimeString(undefined, { hour: '2-digit', minute: '2-digit' })}
      />
    </Card>
  );
}

interface PointOfCareRecordsProps {
  signs: Sign[];
  pocTests: PointOfCareTest[];
}

export const PointOfCareRecordsCard = ({ signs, pocTests }: PointOfCareRecordsProps) => (
  <Card title="Point-of-care records" gap="md">
    <Signs signs={signs} />
    {pocTests.map((test, place) => (
      <Stack key={place} gap="none">
        <Text variant="label">{pocLabel(test)}</Text>
        <Text muted>{pocSummary(test)}</Text>
      </Stack>
    ))}
  </Card>
);

function Signs({ signs }: { signs: Sign[] }) {
  const now = useNow(60_000);
  return <Marks marks={signs.map((sign) => [dots(titleCase(sign.label), sign.value, ageOf(sign, now)), 'neutral'])} />;
}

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
    <Card title="Upstream Context & EHR Baseline" gap="md">
      <Line
        name="EHR Allergies"
        text={ehrAllergies.join(', ')}
        tone={knownOf(ehrAllergies).length ? 'danger' : undefined}
      />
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
    </Card>
  );
}

const Line = ({ name, text, tone }: { name: string; text?: string; tone?: Tone }) =>
  !!text && <Text tone={tone}>{`${name}: ${text}`}</Text>;
