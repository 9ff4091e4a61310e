import { router } from 'expo-router';

import { type PracticeAccess, usePracticeAccess } from '@/components/shell/access/usePracticeAccess';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { Shortcuts } from './Shortcuts';

/** A doctor's way to a practice of their own, and into it once it is open. */
export function PracticeOnboardingCard() {
  const access = usePracticeAccess();
  const { me, practice, active } = access;
  if (!me) return null;
  return active && practice ? <PracticeShortcuts practice={practice} /> : <PracticeSetup access={access} />;
}

function PracticeShortcuts({ practice }: { practice: NonNullable<PracticeAccess['practice']> }) {
  const { name = 'My practice', specialty, slug } = practice;
  return (
    <Shortcuts
      title="My practice"
      rows={[
        { title: name, subtitle: specialty ?? `p/${slug ?? ''}`, open: '/(tabs)/practice' },
        { title: 'My patients', subtitle: 'Your practice panel', open: '/practice/panel' },
        { title: 'Invite a patient', subtitle: 'Create and share an invite link', open: '/practice/invite' },
        {
          title: 'Earnings & payouts',
          subtitle: 'Wallet, per-consult ledger and withdrawals',
          open: '/practice/earnings',
        },
      ]}
    />
  );
}

const STEPS: [gate: string, title: string][] = [
  ['credential', 'MDCN registration'],
  ['identity', 'Identity verification'],
  ['agreement', 'Independent Practice Agreement'],
  ['payout', 'Payout bank account'],
];

function PracticeSetup({ access }: { access: PracticeAccess }) {
  const { gates = {}, unmet, awaitingVerification } = access;
  const done = STEPS.filter(([gate]) => gates[gate]?.satisfied).length;
  return (
    <Section title="Private practice">
      <Card gap="md">
        <CardHead
          title="Start a private practice"
          caption="Your own patient panel, notes, prescriptions, lab referrals and payouts."
        >
          {awaitingVerification && <StatusBadge status="pending" label="In review" />}
        </CardHead>
        {awaitingVerification && (
          <Caption
            tone="warning"
            text="Your practice is with Quenmara for verification. We check your registration number against the MDCN register before activating it."
          />
        )}
        {Object.keys(gates).length > 0 && (
          <>
            <Text variant="label">{`${done} of ${STEPS.length} steps done`}</Text>
            {STEPS.map(([gate, title], index) => (
              <SetupStep key={gate} number={index + 1} title={title} {...gates[gate]} />
            ))}
          </>
        )}
        <Button
          label={!unmet.length ? 'Open practice setup' : done ? 'Continue setup in app' : 'Start setup in app'}
          onPress={() => router.push('/practice/onboarding')}
        />
        <Caption text="Verify your MDCN licence, confirm your payout bank account and sign your practice agreement right inside Quenmara Pro." />
        <Caption text="Quenmara provides the software. Where you see patients in person, the premises approvals that apply to you remain your own responsibility." />
      </Card>
    </Section>
  );
}

interface SetupStepProps {
  number: number;
  title: string;
  satisfied?: boolean;
  detail?: string;
}

function SetupStep({ number, title, satisfied = false, detail }: SetupStepProps) {
  return (
    <Row gap="md">
      {satisfied ? (
        <Disc mark="✓" label="Done" tone="success" />
      ) : (
        <Disc mark={number} label={`Step ${number}`} tone="neutral" />
      )}
      <Stack gap="none" grow>
        <Text variant="label">{title}</Text>
        <Caption text={detail} />
      </Stack>
    </Row>
  );
}
