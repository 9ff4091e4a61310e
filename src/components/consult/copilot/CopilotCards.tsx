import type { ReactNode } from 'react';

import { labelOf } from '@/core/rules/words';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { haptic } from '@/ui/haptic';
import { Rows } from '@/ui/lists/Rows';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import type { CopilotActions, Insights } from './advice';
import type { RankedDiagnosis } from './ddx';

interface TopicProps {
  insights: Insights;
  actions: CopilotActions;
  /** Every action closes the sheet. */
  onDone: () => void;
}

export function CopilotCards(props: TopicProps) {
  const { needsHistory, missing, isWarning, risks, hasAbnormalVitals, exams } = props.insights;
  return (
    <Stack>
      {(needsHistory || missing.length > 0) && <Gaps {...props} />}
      {isWarning && (
        <Notice tone="danger" text="🚨 Clinical Warning & Risk Flags">
          <Bullets lines={risks} variant="caption" />
          {hasAbnormalVitals && (
            <Text variant="caption">⚠️ Bedside vitals indicate an abnormal physiological threshold.</Text>
          )}
        </Notice>
      )}
      <Differentials {...props} />
      <Investigations {...props} />
      <Treatment {...props} />
      {exams.length > 0 && (
        <Topic title={`Suggested Physical Examinations (${exams.length})`}>
          {exams.map(({ examination, lookingFor }, place) => (
            <CardHead key={place} title={`• ${examination}`} caption={lookingFor && `Looking for: ${lookingFor}`} />
          ))}
        </Topic>
      )}
    </Stack>
  );
}

const USUAL_STEPS = [
  'Ask in Chat for chief complaint, duration, severity, and red flags (or complete Nurse Hx Intake).',
  'Record bedside vitals or enter a Working Diagnosis & Clinical Notes on the Brief tab and tap Save to refresh suggestions.',
  'Document known drug allergies before prescribing or ordering labs manually.',
];

function Gaps({ insights: { needsHistory, isPaused, reason, missing, nextSteps }, actions, onDone }: TopicProps) {
  const usualReason = isPaused
    ? 'Automated differential diagnoses and treatment recommendations are paused until enough clinical context is recorded.'
    : 'Partial suggestions are shown below — confirm the missing history items before finalizing treatment.';
  return (
    <Notice
      tone="warning"
      text={needsHistory ? '⚠️ Insufficient Clinical History — Action Needed' : '⚠️ Clinical History Gaps Noted'}
      note={reason || usualReason}
    >
      {missing.length > 0 && <Text variant="label">Missing / Unassessed Domains:</Text>}
      <Bullets lines={missing} variant="caption" />
      {(nextSteps.length ? nextSteps : USUAL_STEPS).map((step, place) => (
        <Text key={place} variant="caption">{`${place + 1}. ${step}`}</Text>
      ))}
      <Row wrap>
        <Action label="+ Order Lab" does={actions.onOpenLabOrder} onDone={onDone} />
        <Action label="+ Prescribe Manually" does={actions.onOpenPrescribe} onDone={onDone} />
      </Row>
    </Notice>
  );
}

const PROBABILITY_TONES = { high: 'danger', moderate: 'warning' } as const;

function Differentials({ insights, actions: { onSetDiagnosis }, onDone }: TopicProps) {
  const { differentials, reason, missing } = insights;
  const adopt = async ({ diagnosis }: RankedDiagnosis) => {
    onDone();
    if (!(await onSetDiagnosis?.(diagnosis))) return;
    haptic.success();
    toast.success(`Adopted diagnosis: ${diagnosis}`);
  };
  const none = reason
    ? `Insufficient clinical history: ${reason}${missing.length ? ` (Missing: ${missing.join(', ')})` : ''}.`
    : 'Insufficient clinical history to rank differential diagnoses yet. Add chief complaint, symptom duration, vitals, or a working diagnosis on the Brief tab and save to refresh.';
  return (
    <Topic title={`Differential Diagnoses (${differentials.length})`} caption="Ranked by Evidence">
      <Rows>
        {differentials.map((entry) => (
          <Stack key={titleOf(entry)} gap="sm">
            <CardHead
              title={titleOf(entry)}
              caption={[
                entry.icdCode && `ICD-10: ${entry.icdCode}`,
                entry.keyDistinguishers.length > 0 && `Distinguisher: ${entry.keyDistinguishers.join(', ')}`,
              ]}
            >
              <StatusBadge
                label={entry.probability.toUpperCase() || 'POSSIBLE'}
                tone={labelOf(PROBABILITY_TONES, entry.probability.toLowerCase(), 'info' as const)}
                dot={false}
              />
            </CardHead>
            {onSetDiagnosis && (
              <Button
                label="+ Set as Diagnosis"
                accessibilityLabel={`+ Set as Diagnosis: ${entry.diagnosis}`}
                variant="outline"
                size="sm"
                onPress={() => adopt(entry)}
              />
            )}
          </Stack>
        ))}
      </Rows>
      {!differentials.length && <Caption text={none} />}
    </Topic>
  );
}

const titleOf = ({ rank, diagnosis }: RankedDiagnosis) => (rank ? `${rank}. ${diagnosis}` : diagnosis);

const Investigations = ({ insights: { investigations }, actions, onDone }: TopicProps) => (
  <Topic title={`Recommended Investigations (${investigations.length})`} caption="Lab & Diagnostics">
    {investigations.map(({ name, reason }, place) => (
      <CardHead key={place} title={name} caption={reason}>
        <Action label="+ Order Lab" does={actions.onOpenLabOrder} item={name} onDone={onDone} />
      </CardHead>
    ))}
    {!investigations.length && <Caption text="No specific investigation orders suggested." />}
  </Topic>
);

function Treatment({ insights: { plan, treatment, reason, missing }, actions, onDone }: TopicProps) {
  const { onAcceptManagementPlan, onOpenPrescribe } = actions;
  const none = reason
    ? `Treatment guidance paused: ${reason}${missing.length ? `. Missing: ${missing.join(', ')}` : ''}.`
    : 'No automated treatment recommendations yet because clinical history, diagnosis, or assessment findings are still incomplete. Record symptom history or save a Working Diagnosis on the Brief tab, or order treatment manually below.';
  return (
    <Topic title={`Treatment Recommendations (${treatment.length})`} caption="Pharmacotherapy">
      {plan && onAcceptManagementPlan && (
        <Button
          label="✨ Accept Plan & Pre-fill Rx"
          onPress={() => {
            onDone();
            onAcceptManagementPlan(plan);
          }}
        />
      )}
      <Rows>
        {treatment.map(({ intervention, details }) => (
          <CardHead key={intervention} title={intervention} caption={details}>
            <Action label="+ Prescribe" does={onOpenPrescribe} item={intervention} onDone={onDone} />
          </CardHead>
        ))}
      </Rows>
      {!treatment.length && <Caption text={none} />}
      {!treatment.length && <Action label="+ Prescribe Manually" does={onOpenPrescribe} onDone={onDone} />}
    </Topic>
  );
}

const Topic = ({ title, caption, children }: { title: string; caption?: string; children: ReactNode }) => (
  <Section title={title}>
    <Card gap="md" elevation="none">
      <Caption text={caption} />
      {children}
    </Card>
  </Section>
);

interface ActionProps {
  label: string;
  does?: (item?: string) => void;
  /** The suggestion that is taken up, if one is. */
  item?: string;
  onDone: () => void;
}

function Action({ label, does, item, onDone }: ActionProps) {
  if (!does) return null;
  const press = () => {
    onDone();
    does(item);
    if (item) haptic.success();
  };
  const spoken = item ? `${label}: ${item}` : label;
  return (
    <Button label={label} accessibilityLabel={spoken} variant="outline" size="sm" fullWidth={false} onPress={press} />
  );
}
