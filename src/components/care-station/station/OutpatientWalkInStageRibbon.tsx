import { Badge } from '@/ui/Badge';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toneColors, useTheme } from '@/ui/theme';

const STAGES = [
  { title: 'Identify & Verify', detail: 'Phone lookup · Live face photo · SMS OTP / In-app code / QNMP1 QR' },
  {
    title: 'Complete History & Vitals',
    detail: '6-Domain AI History · Patient Closing Notes · Staff Observations · Vitals/POCT',
  },
  { title: 'Ready for Doctor', detail: 'Queue Priority · Clinician Claim' },
];

interface RibbonProps {
  hasActiveSession: boolean;
  intakeCompleted: boolean;
  sentToDoctor: boolean;
}

export function OutpatientWalkInStageRibbon({ hasActiveSession, intakeCompleted, sentToDoctor }: RibbonProps) {
  const done = !hasActiveSession ? 0 : sentToDoctor ? 3 : intakeCompleted ? 2 : 1;
  const active = STAGES[done];
  return (
    <Card gap="md">
      <Row between wrap>
        <Text variant="label">Outpatient Walk-In Journey</Text>
        <StatusBadge
          label={active ? `Step ${done + 1} of 3 · ${active.title}` : 'In Doctor Queue'}
          tone={active ? 'info' : 'success'}
          dot={false}
        />
      </Row>
      {STAGES.map((stage, place) => (
        <Stage
          key={stage.title}
          {...stage}
          number={place + 1}
          state={place < done ? 'COMPLETED' : place === done ? 'ACTIVE' : 'PENDING'}
        />
      ))}
    </Card>
  );
}

const TONES = { COMPLETED: 'success', ACTIVE: 'primary', PENDING: 'neutral' } as const;

function Stage(props: { number: number; title: string; detail: string; state: keyof typeof TONES }) {
  const { number, title, detail, state } = props;
  const tone = TONES[state];
  const { bg } = toneColors(useTheme(), tone);
  return (
    <Row align="start">
      <Badge fill={bg} sides={9}>
        <Text variant="caption" tone={tone} strong>
          {state === 'COMPLETED' ? '✓' : number}
        </Text>
      </Badge>
      <Stack grow gap="none">
        <Row>
          <Text variant="label" muted={state === 'PENDING'} grow>
            {title}
          </Text>
          <Text variant="caption" tone={tone}>
            {state}
          </Text>
        </Row>
        <Caption text={detail} />
      </Stack>
    </Row>
  );
}
