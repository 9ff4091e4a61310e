import { useSegments } from 'expo-router';
import { useSyncExternalStore } from 'react';

import { apiClient } from '@/core/api/client';
import { contractRequiredEmitter, mfaRequiredEmitter } from '@/core/api/emitters';
import { useAuthStore, useIsSignedIn } from '@/core/session/authStore';

import { hasLostAppointment } from '../boot/routeGuard';

/**
 * What the server wants done before anything else. It is worked out afresh each time, so that no gate outlives its
 * reason or the session, and none is lost by leaving the screen that it leads to. One thing at a time: the appointment
 * is settled first, since the agreement is that of its role, and the second factor can't be set up before the agreement
 * is signed.
 */
export function useGate(): 'agreement' | 'second factor' | undefined {
  const [place] = useSegments() as string[];
  const isSignedIn = useIsSignedIn();
  const isHeld = useAuthStore(({ user }) => hasLostAppointment(user));
  const owesAgreement = useSyncExternalStore(onGateChange, apiClient.isContractGateLatched);
  const owesSecondFactor = useSyncExternalStore(onGateChange, apiClient.isMfaGateLatched);

  if (!isSignedIn || isHeld) return undefined;
  if (owesAgreement) return 'agreement';
  return owesSecondFactor && place !== 'mfa-setup' ? 'second factor' : undefined;
}

function onGateChange(tell: () => void): () => void {
  const stops = [contractRequiredEmitter.on(tell), mfaRequiredEmitter.on(tell), apiClient.onGateCleared(tell)];
  return () => stops.forEach((stop) => stop());
}
