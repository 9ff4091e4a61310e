import { AlertsOffBanner } from '../alerts/AlertsOffBanner';
import { BottomStack } from '../navigation/BottomStack';
import { ContractGate } from '../gates/ContractGate';
import { MfaGate } from '../gates/MfaGate';
import { ProNavDrawer } from '../navigation/ProNavDrawer';
import { PushPrimingGate } from '../alerts/PushPrimingGate';

/** What stands over the screens while somebody is signed in. */
export const SignedInLayers = () => (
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
