import type { PracticeMe } from '@/components/shell/access/practiceMe';
import { Caption } from '@/ui/Caption';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { StepCard } from './StepCard';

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
          <Disc
            mark={satisfied ? '✓' : '·'}
            label={satisfied ? 'Passed' : 'Not passed'}
            tone={satisfied ? 'success' : 'neutral'}
          />
          <Stack gap="none" grow>
            <Text variant="label">{label}</Text>
            <Caption text={detail} />
          </Stack>
        </Row>
      );
    })}
  </StepCard>
);
