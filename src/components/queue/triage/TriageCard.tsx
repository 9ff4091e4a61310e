import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { waitedSince } from '@/core/rules/time';
import { inWords } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { Card } from '@/ui/Card';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme, type Tone } from '@/ui/theme';
import { spacing } from '@/ui/tokens';
import { TriageBadge } from '@/ui/TriageBadge';
import { useNow } from '@/ui/useNow';

import { bandOfRow, joinTimeOf, shownNameOf, type QueueRow } from '../queueRow';

interface TriageCardProps {
  consultation: QueueRow;
  onPress: () => void;
  /** What can be done instead of opening it. Inside the card, so that no tap goes to the patient below. */
  footer?: ReactNode;
}

/** One patient of the queue: how acute, how long, and where. Who is next is for the queue's order to say. */
export function TriageCard({ consultation: row, onPress, footer }: TriageCardProps) {
  const { triage } = useTheme();
  const userId = useAuthStore(({ user }) => userIdOf(user));
  const now = useNow(60_000);
  const name = shownNameOf(row);
  const band = bandOfRow(row);
  const [markers, details] = [markersOf(row), detailsOf(row, userId, now)];
  return (
    <Card padded={false} style={{ borderLeftWidth: 5, borderLeftColor: triage[band].bg }}>
      <PressScale
        to={0.98}
        aria-label={`${name}, ${band}`}
        accessibilityHint={[...markers, ...details].map(([words]) => words).join(' ')}
        onPress={() => onPress()}
        style={styles.patient}
      >
        <Row between wrap>
          <Text variant="heading" numberOfLines={1}>
            {name}
          </Text>
          <Row wrap gap="xs" shrink>
            {markers.map(([label, tone]) => (
              <StatusBadge key={label} label={label} tone={tone} dot={false} />
            ))}
            <TriageBadge band={band} filled={band !== 'routine'} />
          </Row>
        </Row>
        <Text variant="caption">
          {details.map(([words, tone, strong], place) => (
            <Text key={words} variant="caption" muted tone={tone} strong={strong}>
              {place > 0 && ' '}
              {words}
            </Text>
          ))}
        </Text>
      </PressScale>
      {!!footer && <View style={styles.footer}>{footer}</View>}
    </Card>
  );
}

const styles = StyleSheet.create({
  patient: { paddingHorizontal: spacing.base, paddingVertical: spacing.md, gap: spacing.sm },
  footer: { paddingHorizontal: spacing.sm, paddingBottom: spacing.md, gap: spacing.sm },
});

type Mark = [words: string, tone?: Tone, strong?: boolean];

const marks = (...all: (Mark | false)[]): Mark[] => all.filter((mark) => mark !== false);

const markersOf = (row: QueueRow): Mark[] =>
  marks(
    row.status === 'holding' && ['⏸ On Hold', 'warning'],
    row.queueType === 'scheduled' && [`📅 Scheduled · Due ${row.appointmentTime ?? ''}`.trim(), 'info'],
    !!row.specialtyName && [`🩺 ${row.specialtyName}`, 'primary'],
    row.readiness.bucket === 'lab' && [row.returnedFromDiagnostics ? '🧪 Lab Return' : '🧪 Lab Ready', 'accent'],
  );

function detailsOf(row: QueueRow, userId: string | undefined, now: number): Mark[] {
  const { walkInCode, age, preferredDoctorId, originalDoctorName, heldReason = 'Unreached' } = row;
  const isInPerson = row.queueType === 'in_person' || !!walkInCode;
  const presence: Mark =
    row.patientOnline === false ? ['· 🕒 Earlier today (Follow-up)', 'warning'] : ['· 🟢 Online now', 'success'];
  const attending = originalDoctorName ? `Attending: ${originalDoctorName}` : 'Attending Return';
  return marks(
    row.status === 'holding' && [`⏳ Held: ${inWords(heldReason)} (15m window)`, 'warning', true],
    isInPerson && [walkInCode ? `🚶 Walk-In #${walkInCode}` : '🚶 Walk-In', 'primary', true],
    [`⏱ ${waitedSince(joinTimeOf(row), now)}`],
    !!age && [`· ${age}`],
    isInPerson ? ['· 📍 In Facility Waiting Area', 'primary'] : !row.doctorId && row.hasPresence && presence,
    !!preferredDoctorId && [`· 👨‍⚕️ ${preferredDoctorId === userId ? 'Your Return Patient' : attending}`, 'primary'],
  );
}
