import { signOutToLogin } from '@/components/shell/gates/signOut';
import type { usePasskeyManager } from '@/core/session/usePasskeyManager';

import { ConfirmItsYouSheet, type ProofOptions } from './ConfirmItsYouSheet';

export type PasskeyManager = ReturnType<typeof usePasskeyManager>;

/** Asks for the proof that a change held by this manager waits for. */
export const StepUpSheet = ({ manager, ...options }: ProofOptions & { manager: PasskeyManager }) => (
  <ConfirmItsYouSheet
    {...options}
    visible={manager.reauthRequired}
    mfaRequired={manager.reauthMfaRequired}
    onPasskey={manager.confirmWithPasskey}
    onSecret={manager.confirmWithSecret}
    onCancel={manager.cancelReauth}
    onSignOut={() => {
      manager.cancelReauth();
      return signOutToLogin();
    }}
  />
);
