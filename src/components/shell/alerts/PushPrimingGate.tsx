/*
 * Explains in a sheet what notifications are for and then lets the person start the system's own
 * request. On mount it checks whether asking makes sense, waits a moment and opens, unless another
 * gate has claimed the screen. Enabling or declining marks the device as done; being pushed aside
 * by a gate only hides the sheet.
 */
import { useEffect, useState } from 'react';

import { apiClient } from '@/core/api/client';
import { contractRequiredEmitter, mfaRequiredEmitter } from '@/core/api/emitters';
import { ensurePushPermission, getPushPermission, hasSeenPushPrime, markPushPrimeSeen } from '@/core/session/push';
import { Button } from '@/ui/Button';
import { Disc } from '@/ui/Disc';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { alertThisDevice } from '../boot/sessionDuties';

/** The first screen shows before the sheet covers it. */
const WAIT_MS = 900;

const REASONS = [
  ['🧑‍⚕️', 'When a patient joins your queue'],
  ['🩺', 'When a consult needs your attention'],
  ['❤', 'When an RPM reading needs review'],
] as const;

/** Says once on each device what notifications are for, before the system asks. Mounted anew with each sign-in. */
export function PushPrimingGate() {
  const [isOpen, setOpen] = useState(false);
  const { run, busy } = useAction();

  useEffect(() => {
    let isHere = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    void isWorthAsking().then((isDue) => {
      // The latch is read when the timer fires, not when it is set: a gate that comes up during
      // the 900 ms still keeps the sheet shut.
      if (isDue && isHere) timer = setTimeout(() => setOpen(!apiClient.isGateLatched()), WAIT_MS);
    });
    // Unlike close, this leaves the device unmarked: someone interrupted by a contract or MFA gate
    // can be asked at a later mount.
    const hide = () => setOpen(false);
    const stops = [contractRequiredEmitter.on(hide), mfaRequiredEmitter.on(hide)];
    return () => {
      // The flag covers a check that is still running at unmount, clearTimeout one that has
      // already set the timer.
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
      <Stack top="lg" bottom="lg">
        {REASONS.map(([glyph, reason]) => (
          <Row key={reason} gap="md">
            <Disc mark={glyph} size={38} tone="primary" />
            <Text grow>{reason}</Text>
          </Row>
        ))}
      </Stack>
      <Button label="Enable notifications" loading={busy()} onPress={enable} />
      <Button label="Not now" variant="ghost" disabled={busy()} onPress={close} />
    </Sheet>
  );
}

async function isWorthAsking(): Promise<boolean> {
  const [isSeen, { granted, canAskAgain }] = await Promise.all([hasSeenPushPrime(), getPushPermission()]);
  // All three must hold. Otherwise the device is marked as seen, so a permission that was granted
  // today and is withdrawn later doesn't bring the sheet up.
  if (!granted && !isSeen && canAskAgain) return true;
  await markPushPrimeSeen();
  return false;
}
