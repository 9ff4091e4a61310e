import { router } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';

import { getActiveStepIn, useCareStationStore } from '@/core/api/careStation';
import { useInView } from '@/core/data/useInView';
import { useIsSignedIn } from '@/core/session/authStore';
import { lockKiosk, useKioskLock } from '@/core/session/kioskLock';
import { onHardwareBack } from '@/platform/hardwareBack';
import { useLeaveBlock } from '@/ui/screens/useLeaveBlock';

import { askForStaff, useIsStationDevice } from './identity';
import type { Station } from './station';
import { handOver } from './stationState';

/** Keeps a kiosk a kiosk, and gives whether the screen is one now. */
export function useKioskRules(station: Station): boolean {
  const { store } = station;
  const { focused } = useInView();
  // A second station may lie beneath the one that was locked, and a browser's history leads back to it.
  const isLocked = useKioskLock((lock) => lock.isLocked) && focused;
  const isKiosk = useStore(store, ({ mode }) => mode === 'kiosk') || isLocked;
  const isSignedIn = useIsSignedIn();
  const isStation = useIsStationDevice();
  // When the session ends on a staff phone nothing is left to guard, and every link has to open again.
  const isOnShow = isKiosk && focused && (isSignedIn || isStation);

  useEffect(() => {
    const fallBack = () => {
      const { stationToken, stepIn } = useCareStationStore.getState();
      if (!stationToken || stepIn) return;
      const { mode, question } = store.getState();
      // It may name a patient, and whoever was asked has gone.
      if (mode === 'assisted') question?.answer(false);
      store.setState(handOver);
    };
    fallBack();
    return useCareStationStore.subscribe(fallBack);
  }, [store]);

  // When a step-in ends on another screen the guard would open a new station, without the patient that this one holds.
  useEffect(() => {
    if (focused || !isSignedIn) return;
    return useKioskLock.subscribe((now, before) => {
      if (now.isLocked && before.endsWithStepIn && !getActiveStepIn()) router.dismissTo('/care-station');
    });
  }, [focused, isSignedIn]);

  useEffect(() => {
    if (!isOnShow) return;
    store.setState(handOver);
    lockKiosk();
  }, [store, isOnShow, isSignedIn]);

  useLeaveBlock(isOnShow);
  const takeBackPress = useEffectEvent(() => {
    askForStaff(station);
    return true;
  });
  useEffect(() => (isOnShow ? onHardwareBack(() => takeBackPress()) : undefined), [isOnShow]);

  return isKiosk;
}
