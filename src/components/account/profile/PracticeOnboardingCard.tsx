import { type Href, router } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { type PracticeAccess, usePracticeAccess } from '@/components/shell/access/usePracticeAccess';
import { Stack } from '@/ui/Stack';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/ListRow';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { toneColors, useTheme } from '@/ui/theme';

import { Section } from '@/ui/Section';

/** A doctor's way to a practice of their own, and into it once it is open. */
export function PracticeOnboardingCard() {
  const access = usePracticeAccess();
  const { me, practice, active } = access;
  if (!me) return null;
  return active && practice ? <PracticeShortcuts practice={practice} /> : <PracticeSetup access={access} />;
}

function PracticeShortcuts({ practice }: { practice: NonNullable<PracticeAccess['practice']> }) {
  const { name = 'My practice', specialty, slug } = practice;
  const rows: [title: string, subtitle: string, href: Href][] = [
    [name, specialty ?? `p/${slug ?? ''}`, '/(tabs)/practice'],
    ['My patients', 'Your practice panel', '/practice/panel'],
    ['Invite a patient', 'Create and share an invite link', '/practice/invite'],
    ['Earnings & payouts', 'Wallet, per-consult ledger and withdrawals', '/practice/earnings'],
  ];
  return (
    <Section title="My practice">
      <Card style={{ paddingVertical: 4 }}>
        {rows.map(([title, subtitle, href], index) => (
          <ListRow
            key={title}
            {...{ title, subtitle }}
            showChevron
            divider={index < rows.length - 1}
            onPress={() => router.push(href)}
          />
        ))}
      </Card>
    </Section>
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
        <Row wrap between>
          <Text variant="heading" style={{ flexShrink: 1 }}>
            Start a private practice
          </Text>
          {awaitingVerification && <StatusBadge status="pending" label="In review" />}
        </Row>
        <Caption text="Your own patient panel, notes, prescriptions, lab referrals and payouts." />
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
  const { bg, fg } = toneColors(useTheme(), satisfied ? 'success' : 'neutral');
  return (
    <Row gap="md">
      <View aria-label={satisfied ? 'Done' : `Step ${number}`} style={[styles.disc, { backgroundColor: bg }]}>
        <Text variant="label" color={fg} allowFontScaling={false}>
          {satisfied ? '✓' : number}
        </Text>
      </View>
      <Stack gap="none" grow>
        <Text variant="label">{title}</Text>
        {!!detail && <Caption text={detail} />}
      </Stack>
    </Row>
  );
}

const styles = StyleSheet.create({
  disc: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
});
