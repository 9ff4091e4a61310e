import { type ReactNode, useEffect, useState } from 'react';
import { Modal, View } from 'react-native';

import { comeBack, goAway } from '@/core/session/idle';
import { isInForeground, onForegroundChange } from '@/platform/foreground';
import { staysInSight } from '@/platform/recentApps';

/** Hides the app while it isn't in front, where the system doesn't do so, and signs out who was away for long. */
export function SecurityOverlay({ children }: { children: ReactNode }) {
  const [isCovered, setCovered] = useState(() => !isInForeground());

  useEffect(() => {
    return onForegroundChange((inForeground) => {
      if (inForeground) comeBack();
      else goAway();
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
