import { AlertsOffBanner } from './AlertsOffBanner';
import { BottomStack } from './BottomStack';
import { ContractGate } from './ContractGate';
import { MfaGate } from './MfaGate';
import { ProNavDrawer } from './ProNavDrawer';
import { PushPrimingGate } from './PushPrimingGate';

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
