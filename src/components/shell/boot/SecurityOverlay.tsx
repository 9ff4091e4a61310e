import { type ReactNode, useEffect, useState } from 'react';
import { Modal, View } from 'react-native';

import { useAuthStore } from '@/core/session/authStore';
import { isInForeground, onForegroundChange } from '@/platform/foreground';
import { staysInSight } from '@/platform/recentApps';

/** Whoever was away for longer signs in again: by then somebody else may hold the device. */
const IDLE_LIMIT_MS = 30 * 60_000;

/** Hides the app while it isn't in front, where the system doesn't do so, and signs out who was away for long. */
export function SecurityOverlay({ children }: { children: ReactNode }) {
  const [isCovered, setCovered] = useState(() => !isInForeground());

  useEffect(() => {
    let leftAt: number | undefined;
    return onForegroundChange((inForeground) => {
      if (inForeground) {
        const { status, logout } = useAuthStore.getState();
        const isLong = leftAt !== undefined && Date.now() - leftAt > IDLE_LIMIT_MS;
        if (isLong && status === 'authenticated') void logout();
        leftAt = undefined;
      } else {
        leftAt = leftAt ?? Date.now();
      }
      setCovered(!inForeground);
    });
  }, []);

  return (
    <>
      {children}
      {/* A layer of its own, as sheets and menus are: it covers those too. */}
      {staysInSight && isCovered && (
        <Modal statusBarTranslucent navigationBarTranslucent>
          <View testID="privacy-cover" style={{ flex: 1, backgroundColor: '#0f172a' }} />
        </Modal>
      )}
    </>
  );
}
