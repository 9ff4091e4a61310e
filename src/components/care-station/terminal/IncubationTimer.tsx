import { useEffect, useEffectEvent, useState } from 'react';

import { secondsUntilExpiry } from '@/core/rules/countdown';
import { twoDigits } from '@/core/rules/time';
import { ANDROID_DEFAULT_CHANNEL_ID } from '@/core/session/push';
import { deviceAlarm } from '@/platform/alarm';
import { haptic } from '@/ui/haptic';
import { ProgressRing } from '@/ui/ProgressRing';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useNow } from '@/ui/useNow';

import type { RapidTestOrder } from './terminal';

export const INCUBATION_SECONDS = 600;

/** It holds the end, not a count: the screen is usually off while a cassette develops. */
export function IncubationTimer({ order: { urgent, patientName } }: { order: RapidTestOrder }) {
  const { color } = useTheme();
  const now = useNow(1000);
  const [endsAt] = useState(now + INCUBATION_SECONDS * 1000);
  const left = Math.min(INCUBATION_SECONDS, secondsUntilExpiry(endsAt, now));
  const isReady = left === 0;

  const alert = useEffectEvent(() => callToTheBench(patientName).catch(() => {}));
  useEffect(() => {
    if (isReady) void alert();
  }, [isReady]);

  return (
    <Stack>
      <Row wrap>
        <Text variant="label">🧪 Rapid Test Incubation</Text>
        {urgent && <StatusBadge label="STAT" tone="danger" />}
        <StatusBadge label={isReady ? 'Ready to Read' : 'Incubating'} tone={isReady ? 'success' : 'warning'} />
      </Row>
      <Text variant="caption" muted>
        Doctor ordered on-site point-of-care rapid testing
      </Text>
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
