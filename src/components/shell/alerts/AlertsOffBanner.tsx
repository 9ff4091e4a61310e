/*
 * Shows a strip while the system withholds notifications, with a button that either asks for
 * permission or opens the system settings. The permission is read on mount, at each return to the
 * foreground and after the button's work, and the strip goes once it is granted. Hiding it sets
 * component state and a module variable, so a later mount starts hidden too.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ensurePushPermission, getPushPermission } from '@/core/session/push';
import { onForegroundChange } from '@/platform/foreground';
import type { PushPermission } from '@/platform/push';
import { openSystemSettings } from '@/platform/systemSettings';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

import { alertThisDevice } from '../boot/sessionDuties';
import { DismissButton } from '../DismissButton';

/** Until the app ends, also for whoever signs in next. */
let isHiddenForNow = false;

/** Warns whoever would miss their alerts, with the way to have them. */
export function AlertsOffBanner() {
  const { color, shadow } = useTheme();
  const [permission, setPermission] = useState<PushPermission>();
  const [isHidden, setHidden] = useState(isHiddenForNow);
  const { run, busy } = useAction();

  // People can change the permission in the system settings while the app is in the background, so
  // it is read again on return. The returned stop function ends the listening on unmount.
  useEffect(() => {
    void getPushPermission().then(setPermission);
    return onForegroundChange((inForeground) => {
      if (inForeground) void getPushPermission().then(setPermission);
    });
  }, []);

  // Until the first read has answered, permission is undefined and nothing shows, so the warning
  // doesn't flash up for those who have alerts on.
  if (!permission || permission.granted || isHidden) return undefined;
  const hide = () => {
    isHiddenForNow = true;
    setHidden(true);
  };
  const { canAskAgain } = permission;
  // The device is set up for alerts only if the permission came back granted.
  const ask = async () => (await ensurePushPermission()) && alertThisDevice();
  const fix = () =>
    run('fix', async () => {
      // Once the system no longer lets the app ask, only its settings can help. A failure to open
      // them is swallowed, so the permission is still read afterwards.
      await (canAskAgain ? ask() : openSystemSettings().catch(() => {}));
      setPermission(await getPushPermission());
    });
  return (
    // The soft fill lets through what lies under it: the surface doesn't.
    <View role="alert" style={[styles.corners, shadow.md, { backgroundColor: color.surface }]}>
      <View style={[styles.corners, styles.strip, { backgroundColor: color.warningSoft, borderColor: color.warning }]}>
        <Text aria-hidden allowFontScaling={false}>
          🔕
        </Text>
        <Text variant="caption" grow maxFontSizeMultiplier={1.2}>
          Alerts are off — you will not hear new consults or messages.
        </Text>
        <Row gap="none">
          <Button
            label={canAskAgain ? 'Turn on' : 'Settings'}
            accessibilityLabel={canAskAgain ? 'Turn on alerts' : 'Open Settings to turn on alerts'}
            size="sm"
            fullWidth={false}
            disabled={busy()}
            onPress={fix}
          />
          <DismissButton label="Hide until the app is reopened" onPress={hide} />
        </Row>
      </View>
    </View>
  );
}

/**
 * The outer surface and the tinted strip share these corners, so the one doesn't show behind the
 * other.
 */
const styles = StyleSheet.create({
  corners: { borderRadius: 14 },
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 6,
    paddingLeft: 12,
    borderWidth: 1,
  },
});
