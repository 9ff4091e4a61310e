import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { ensurePushPermission, getPushPermission } from '@/core/session/push';
import { onForegroundChange } from '@/platform/foreground';
import type { PushPermission } from '@/platform/push';
import { openSystemSettings } from '@/platform/systemSettings';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';
import { useAction } from '@/ui/useAction';

import { alertThisDevice } from '../boot/sessionDuties';

/** Until the app ends, also for whoever signs in next. */
let isHiddenForNow = false;

/** Warns whoever would miss their alerts, with the way to have them. */
export function AlertsOffBanner() {
  const { color, shadow } = useTheme();
  const [permission, setPermission] = useState<PushPermission>();
  const [isHidden, setHidden] = useState(isHiddenForNow);
  const { run, busy } = useAction();

  useEffect(() => {
    void getPushPermission().then(setPermission);
    return onForegroundChange((inForeground) => {
      if (inForeground) void getPushPermission().then(setPermission);
    });
  }, []);

  if (!permission || permission.granted || isHidden) return undefined;
  const hide = () => {
    isHiddenForNow = true;
    setHidden(true);
  };
  const { canAskAgain } = permission;
  const ask = async () => (await ensurePushPermission()) && alertThisDevice();
  const fix = () =>
    run('fix', async () => {
      await (canAskAgain ? ask() : openSystemSettings().catch(() => {}));
      setPermission(await getPushPermission());
    });
  return (
    // The soft fill lets through what lies under it: the surface doesn't.
    <View role="alert" style={[styles.corners, shadow.md, { backgroundColor: color.surface }]}>
      <View style={[styles.corners, styles.strip, { backgroundColor: color.warningSoft, borderColor: color.warning }]}>
        <Text aria-hidden>🔕</Text>
        <Text variant="caption" grow>
          Alerts are off — you will not hear new consults or messages.
        </Text>
        <Pressable
          role="button"
          aria-label={canAskAgain ? 'Turn on alerts' : 'Open Settings to turn on alerts'}
          disabled={busy()}
          hitSlop={6}
          onPress={fix}
          style={[styles.action, { backgroundColor: color.primary }]}
        >
          <Text variant="label" color={color.onPrimary}>
            {canAskAgain ? 'Turn on' : 'Settings'}
          </Text>
        </Pressable>
        <Pressable role="button" aria-label="Hide until the app is reopened" onPress={hide} style={styles.hide}>
          <Text muted>✕</Text>
        </Pressable>
      </View>
    </View>
  );
}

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
  hide: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  action: { minHeight: 36, paddingHorizontal: 12, borderRadius: 10, justifyContent: 'center' },
});
