import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/Choices';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { StepCard } from './StepCard';
import { STEPS, type Step } from './steps';

/** Any step can be opened at any time. The chips wrap, so that the open one is never scrolled out of sight. */
export const StepRail = ({ me, step, onSelect }: { me: PracticeMe; step: Step; onSelect: (step: Step) => void }) => (
  <Choices
    label="Steps"
    hideLabel
    options={STEPS.map(({ step: value, label, isDone }, place) => ({
      value,
      label: `${isDone(me) ? '✓' : `${place + 1}.`} ${label}`,
    }))}
    value={step}
    onChange={onSelect}
  />
);

const GATES = {
  credential: 'MDCN registration verified',
  identity: 'Identity verified (NIN)',
  agreement: 'Independent Practice Agreement signed',
  payout: 'Payout account confirmed',
};

export const ActivationChecklist = ({ gates }: Pick<PracticeMe, 'gates'>) => (
  <StepCard title="Activation checklist" description="All four must pass before your practice can be activated.">
    {Object.entries(GATES).map(([name, label]) => {
      const { satisfied = false, detail = 'Not started.' } = gates[name] ?? {};
      return (
        <Row key={name} align="start" gap="md">
          <Stack role="img" aria-label={satisfied ? 'Passed' : 'Not passed'}>
            <StatusBadge label={satisfied ? '✓' : ' · '} tone={satisfied ? 'success' : 'neutral'} dot={false} />
          </Stack>
          <Stack gap="none" grow>
            <Text variant="label">{label}</Text>
            <Caption text={detail} />
          </Stack>
        </Row>
      );
    })}
  </StepCard>
);
