import { type ReactNode, useEffect, useState } from 'react';

import { comeBack, goAway } from '@/core/session/idle';
import { isInForeground, onForegroundChange } from '@/platform/foreground';
import { staysInSight } from '@/platform/recentApps';

import { PrivacyCover } from './PrivacyCover';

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
      {staysInSight && isCovered && <PrivacyCover />}
    </>
  );
}
