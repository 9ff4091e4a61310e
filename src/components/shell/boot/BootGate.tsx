import { type ReactNode, useEffect, useState } from 'react';

import { getActiveStepIn, useCareStationStore } from '@/core/api/careStation';
import { netStatus } from '@/core/api/netStatus';
import { syncQueue } from '@/core/api/syncQueue';
import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';
import { startAgain } from '@/core/session/idle';
import { lockKiosk, restoreKioskLock } from '@/core/session/kioskLock';
import { crashReporter } from '@/platform/crashReporter';
import { addFonts } from '@/platform/fonts';
import { onForegroundChange } from '@/platform/foreground';
import { splash } from '@/platform/splash';
import { part } from '@/ui/lazyScreen';

import { useRouteGuard } from './useRouteGuard';

/** A stored session that can't be read keeps nobody waiting for longer. */
const PATIENCE_MS = 6_000;
/** What is over sooner needs no splash, which would only flash. */
const SPLASH_AFTER_MS = 200;

const BootSplash = part(() => import('./BootSplash').then((m) => m.BootSplash));

/** Shows the app once it is known who uses it, and keeps them where they may be. */
export function BootGate({ children }: { children: ReactNode }) {
  const isReady = useBoot();
  const isSignedIn = useIsSignedIn();
  useRouteGuard(isReady);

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

function useBoot(): boolean {
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const ready = () => setReady(true);
    const timer = setTimeout(ready, PATIENCE_MS);
    void Promise.allSettled([wakeStation(), wakeSession()]).then(ready);

    netStatus.bindOnlineChange((online) => syncQueue.setOnline(online));
    netStatus.start();
    return () => {
      clearTimeout(timer);
      netStatus.stop();
    };
  }, []);
  return isReady;
}

/** Whoever was signed in goes on, unless they were away for long; a phone that was left to patients is still theirs. */
async function wakeSession(): Promise<void> {
  await useAuthStore.getState().hydrate();
  await startAgain();
  await restoreKioskLock();
  // They decide on which tab the person lands.
  await useCareMode.getState().recall();
}

/** An enrolled device starts as a kiosk, whoever is signed in on it: else a restart would be the way out. */
async function wakeStation(): Promise<void> {
  await useCareStationStore.getState().hydrate();
  if (useCareStationStore.getState().stationToken) lockKiosk();
}

function LateSplash() {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), SPLASH_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLate && <BootSplash />;
}
