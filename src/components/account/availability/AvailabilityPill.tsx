import { ActivityIndicator, StyleSheet, useWindowDimensions } from 'react-native';

import { Dot } from '@/ui/Dot';
import { PressScale } from '@/ui/PressScale';
import { Text } from '@/ui/Text';
import { type StatusTone, toneColors, useTheme } from '@/ui/theme';
import { spacing } from '@/ui/tokens';

import type { DoctorAvailabilityState } from './useDoctorAvailability';

interface AvailabilityPillProps extends Pick<DoctorAvailabilityState, 'online' | 'saving' | 'ready' | 'trouble'> {
  blocked?: boolean;
  onPress: () => void;
}

/** A doctor's switch between online and offline, for the top of a list. */
export function AvailabilityPill(props: AvailabilityPillProps) {
  const { online, saving, ready, trouble, blocked = false, onPress } = props;
  const theme = useTheme();
  const { width } = useWindowDimensions();
  const look = LOOKS[blocked ? 'blocked' : online ? 'online' : 'offline'];
  const { tone, text, label } = trouble
    ? { tone: 'warning' as const, text: `${online ? 'Online' : 'Offline'} — ${trouble}`, label: look.label }
    : look;
  const { bg, fg } = toneColors(theme, tone);
  return (
    <PressScale
      aria-label={label}
      accessibilityHint={text}
      aria-busy={saving}
      disabled={blocked}
      onPress={saving ? undefined : onPress}
      // In a line that scrolls sideways its words still wrap, and what follows is seen to be there.
      frameStyle={{ maxWidth: width - 4 * spacing.gutter }}
      style={[
        styles.pill,
        { backgroundColor: bg, borderColor: fg, borderRadius: theme.radii.pill },
        { opacity: blocked ? 0.85 : ready ? 1 : 0.65 },
      ]}
    >
      {saving ? <ActivityIndicator aria-hidden size={10} color={fg} /> : <Dot tone={tone} size={10} />}
      <Text variant="label" color={fg} style={{ flexShrink: 1 }}>
        {text}
      </Text>
    </PressScale>
  );
}

const LOOKS: Record<'blocked' | 'online' | 'offline', { tone: StatusTone; text: string; label: string }> = {
  blocked: {
    tone: 'warning',
    text: 'Credentials required — you cannot go online',
    label: 'Credentials required. You cannot go online until your licence is verified.',
  },
  online: {
    tone: 'success',
    text: 'Online — accepting patients',
    label: 'You are online. Tap to go offline.',
  },
  offline: {
    tone: 'neutral',
    text: 'Offline — tap to go online',
    label: 'You are offline. Tap to go online.',
  },
};

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 16,
    paddingVertical: 8,
    borderWidth: 1,
  },
});
