/*
 * Draws a walk-in's progress as a card of three stages. The flags passed in collapse into one
 * count of finished stages, which drives both the heading's badge and the state of each row. No
 * state is kept here.
 */
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

/**
 * Order matters, since each index is compared with `done`. Titles double as React keys, so they
 * must stay unique.
 */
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
  // The furthest flag wins: `sentToDoctor` gives 3 even when `intakeCompleted` is false. Without a
  // session both are ignored.
  const done = !hasActiveSession ? 0 : sentToDoctor ? 3 : intakeCompleted ? 2 : 1;
  // At 1 the badge reads "Step 2 of 3"; at 3 the index is past the end, so `active` is undefined
  // and the badge turns to "In Doctor Queue".
  const active = STAGES[done];
  return (
    <Card gap="md">
      <CardHead isHeading title="Outpatient Walk-In Journey">
        <StatusBadge
          label={active ? `Step ${done + 1} of 3 · ${active.title}` : 'In Doctor Queue'}
          tone={active ? 'info' : 'success'}
          dot={false}
        />
      </CardHead>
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

/**
 * The keys also define which states `Stage` accepts.
 */
const TONES = { COMPLETED: 'success', ACTIVE: 'primary', PENDING: 'neutral' } as const;

function Stage(props: { number: number; title: string; detail: string; state: keyof typeof TONES }) {
  const { number, title, detail, state } = props;
  const tone = TONES[state];
  return (
    <Row align="start">
      <Disc mark={state === 'COMPLETED' ? '✓' : number} tone={tone} size={24} />
      <Stack grow gap="none">
        <Row align="start">
          <Text variant="label" muted={state === 'PENDING'} grow>
            {title}
          </Text>
          <Caption text={state} tone={tone} />
        </Row>
        <Caption text={detail} />
      </Stack>
    </Row>
  );
}
