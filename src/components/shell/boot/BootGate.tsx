import { type ReactNode, useEffect, useState } from 'react';

import { getActiveStepIn } from '@/core/api/careStation';
import { netStatus } from '@/core/api/netStatus';
import { syncQueue } from '@/core/api/syncQueue';
import { useIsSignedIn } from '@/core/session/authStore';
import { useAwake, wake } from '@/core/session/wake';
import { crashReporter } from '@/platform/crashReporter';
import { addFonts } from '@/platform/fonts';
import { onForegroundChange } from '@/platform/foreground';
import { splash } from '@/platform/splash';
import { part } from '@/ui/screens/lazyScreen';

import { useRouteGuard } from './useRouteGuard';

/** What is over sooner needs no splash, which would only flash. */
const SPLASH_AFTER_MS = 200;

const BootSplash = part(() => import('./BootSplash').then((m) => m.BootSplash));

/** Shows the app once it is known who uses it, and keeps them where they may be. */
export function BootGate({ children }: { children: ReactNode }) {
  const isReady = useAwake(({ isAwake }) => isAwake);
  const isSignedIn = useIsSignedIn();
  useRouteGuard(isReady);

  useEffect(() => {
    void wake();
    netStatus.bindOnlineChange((online) => syncQueue.setOnline(online));
    netStatus.start();
    return () => netStatus.stop();
  }, []);

  useEffect(() => {
    if (isSignedIn) attend();
  }, [isSignedIn]);

  // The timer that ends a step-in sleeps with the tablet; asking for it ends one that is overdue.
  useEffect(() => onForegroundChange(() => void getActiveStepIn()), []);

  useEffect(() => {
    if (!isReady) return;
    const frame = requestAnimationFrame(() => {
      splash.hide();
      // What the first screen can do without comes once it shows.
      setTimeout(() => {
        addFonts();
        crashReporter.enable();
      });
    });
    return () => cancelAnimationFrame(frame);
  }, [isReady]);

  return isReady ? children : <LateSplash />;
}

/** Comes with the first session, not with the first screen. */
const attend = (): void =>
  void import('./sessionDuties').then(
    ({ attendSession }) => attendSession(),
    // Without them nothing unsent goes out, and no alert comes in.
    () => setTimeout(attend, 5_000),
  );

function LateSplash() {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), SPLASH_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLate && <BootSplash />;
}
