import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiClient } from '@/core/api/client';
import { contractRequiredEmitter, mfaRequiredEmitter } from '@/core/api/emitters';
import { ensurePushPermission, getPushPermission, hasSeenPushPrime, markPushPrimeSeen } from '@/core/session/push';
import { Row } from '@/ui/Row';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useAction } from '@/ui/useAction';

import { alertThisDevice } from '../boot/sessionDuties';

/** The first screen shows before the sheet covers it. */
const WAIT_MS = 900;

const REASONS = [
  ['🧑‍⚕️', 'When a patient joins your queue'],
  ['🩺', 'When a consult needs your attention'],
  ['❤', 'When an RPM reading needs review'],
];

/** Says once on each device what notifications are for, before the system asks. Mounted anew with each sign-in. */
export function PushPrimingGate() {
  const { color } = useTheme();
  const [isOpen, setOpen] = useState(false);
  const { run, busy } = useAction();

  useEffect(() => {
    let isHere = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    void isWorthAsking().then((isDue) => {
      if (isDue && isHere) timer = setTimeout(() => setOpen(!apiClient.isGateLatched()), WAIT_MS);
    });
    const hide = () => setOpen(false);
    const stops = [contractRequiredEmitter.on(hide), mfaRequiredEmitter.on(hide)];
    return () => {
      isHere = false;
      clearTimeout(timer);
      stops.forEach((stop) => stop());
    };
  }, []);

  const close = () => {
    void markPushPrimeSeen();
    setOpen(false);
  };
  const enable = () => run('enable', async () => (await ensurePushPermission()) && alertThisDevice(), { then: close });

  return (
    <Sheet visible={isOpen} onClose={close} title="Stay on top of your patients" locked={busy()}>
      <Text>Turn on notifications so you never miss a moment that needs you:</Text>
      <View style={styles.reasons}>
        {REASONS.map(([glyph, reason]) => (
          <Row key={reason} gap="md">
            <View aria-hidden style={[styles.badge, { backgroundColor: color.primarySoft }]}>
              <Text allowFontScaling={false}>{glyph}</Text>
            </View>
            <Text grow>{reason}</Text>
          </Row>
        ))}
      </View>
      <Button label="Enable notifications" loading={busy()} onPress={enable} />
      <Button label="Not now" variant="ghost" disabled={busy()} onPress={close} />
    </Sheet>
  );
}

async function isWorthAsking(): Promise<boolean> {
  const [isSeen, { granted, canAskAgain }] = await Promise.all([hasSeenPushPrime(), getPushPermission()]);
  if (!granted && !isSeen && canAskAgain) return true;
  await markPushPrimeSeen();
  return false;
}

const styles = StyleSheet.create({
  reasons: { gap: 12, marginVertical: 20 },
  badge: { width: 38, height: 38, borderRadius: 19, alignItems: 'center', justifyContent: 'center' },
});
