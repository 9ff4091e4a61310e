import { useEffect, useEffectEvent } from 'react';

import { secondsUntilExpiry } from '@/core/rules/countdown';
import { twoDigits } from '@/core/rules/time';
import { ANDROID_DEFAULT_CHANNEL_ID } from '@/core/session/push';
import { deviceAlarm } from '@/platform/alarm';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { ProgressRing } from '@/ui/ProgressRing';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import { INCUBATION_SECONDS, type Incubation, type RapidTestOrder } from './terminal';

interface IncubationTimerProps {
  order: RapidTestOrder;
  incubation: Incubation;
  onAnnounced: () => void;
}

export function IncubationTimer({ order: { urgent, patientName }, incubation, onAnnounced }: IncubationTimerProps) {
  const { color } = useTheme();
  const now = useNow(1000, !incubation.isAnnounced);
  const left = Math.min(INCUBATION_SECONDS, secondsUntilExpiry(incubation.endsAt, now));
  const isReady = left === 0;
  const isDue = isReady && !incubation.isAnnounced;

  const announce = useEffectEvent(() => {
    onAnnounced();
    callToTheBench(patientName).catch(() => {});
  });
  useEffect(() => {
    if (isDue) announce();
  }, [isDue]);

  return (
    <Stack>
      <Row wrap>
        <Text variant="label">🧪 Rapid Test Incubation</Text>
        {urgent && <StatusBadge label="STAT" tone="danger" />}
        <StatusBadge label={isReady ? 'Ready to Read' : 'Incubating'} tone={isReady ? 'success' : 'warning'} />
      </Row>
      <Caption text="Doctor ordered on-site point-of-care rapid testing" />
      <Stack align="center">
        <ProgressRing
          size={160}
          progress={1 - left / INCUBATION_SECONDS}
          color={isReady ? color.success : color.primary}
          label={`${twoDigits(Math.floor(left / 60))}:${twoDigits(left % 60)}`}
          sublabel={isReady ? 'Time up · Read now' : '10-Min Timer'}
        />
        <Text variant="caption" muted tone={isReady ? 'success' : undefined} center aria-live="polite">
          {isReady
            ? '✓ 10-Minute Incubation Period Complete'
            : 'Allow test cassette buffer to migrate. Keep cassette flat on the bench.'}
        </Text>
      </Stack>
    </Stack>
  );
}

async function callToTheBench(patientName = 'patient'): Promise<void> {
  haptic.success();
  deviceAlarm.vibrate([0, 500, 200, 500]);
  await deviceAlarm.notify({
    title: '⏱️ 10-Minute Rapid Test Incubation Complete',
    body: `Incubation timer complete for ${patientName}. Please read and record test results now.`,
    channelId: ANDROID_DEFAULT_CHANNEL_ID,
  });
}
