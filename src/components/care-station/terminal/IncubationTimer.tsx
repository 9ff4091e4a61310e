import { useEffect, useEffectEvent } from 'react';

import { secondsUntilExpiry } from '@/core/rules/countdown';
import { twoDigits } from '@/core/rules/time';
import { plural } from '@/core/rules/words';
import { deviceAlarm } from '@/platform/alarm';
import { Caption } from '@/ui/Caption';
import { ProgressRing } from '@/ui/charts/ProgressRing';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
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

export function IncubationTimer({ order: { urgent }, incubation, onAnnounced }: IncubationTimerProps) {
  const { color } = useTheme();
  const now = useNow(incubation.isAnnounced ? 30_000 : 1_000);
  const left = Math.min(INCUBATION_SECONDS, secondsUntilExpiry(incubation.endsAt, now));
  const isReady = left === 0;
  const minutesLate = Math.floor((now - incubation.endsAt) / 60_000);
  const isDue = isReady && !incubation.isAnnounced;

  const announce = useEffectEvent(() => {
    onAnnounced();
    haptic.success();
    deviceAlarm.vibrate([0, 500, 200, 500]);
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
      {minutesLate > 0 && (
        <Notice
          tone="danger"
          text={`The time was up ${plural(minutesLate, 'minute')} ago.`}
          note="A cassette that is read too late can show a wrong result."
        />
      )}
    </Stack>
  );
}
