import { useKioskLock } from '@/core/session/kioskLock';

import { AlertsOffBanner } from '../alerts/AlertsOffBanner';
import { PushPrimingGate } from '../alerts/PushPrimingGate';
import { ContractGate } from '../gates/ContractGate';
import { MfaGate } from '../gates/MfaGate';
import { BottomStack } from '../navigation/BottomStack';
import { ProNavDrawer } from '../navigation/ProNavDrawer';

/** What stands over the screens while somebody is signed in. */
export function SignedInLayers() {
  const isKiosk = useKioskLock(({ isLocked }) => isLocked);
  // None of it is a patient's to see or to answer: it waits for the staff.
  if (isKiosk) return null;
  return (
    <>
      <BottomStack>
        <AlertsOffBanner />
      </BottomStack>
      <ProNavDrawer />
      <PushPrimingGate />
      <ContractGate />
      <MfaGate />
    </>
  );
}
