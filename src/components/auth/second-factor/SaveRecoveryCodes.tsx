import { useState } from 'react';

import { Button } from '@/ui/Button';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Notice } from '@/ui/Notice';

import { RecoveryCodes } from './RecoveryCodes';

interface SaveRecoveryCodesProps {
  codes: string[];
  /** This session never passed the second step. */
  mustSignIn: boolean;
  button: string;
  onDone: () => void;
  /** The way to other codes, where these never came. What there is stays. */
  onSetUpAnother?: () => unknown;
}

/** Nobody leaves before they have said that the codes are safe. */
export function SaveRecoveryCodes({ codes, mustSignIn, button, onDone, onSetUpAnother }: SaveRecoveryCodesProps) {
  const [isSaved, setSaved] = useState(false);
  return (
    <>
      <Notice
        tone="warning"
        text="These codes are shown once and cannot be shown again."
        note="Each one signs you in exactly once if you lose your phone or passkey. Write them down or put them in your password manager now."
      />
      {codes.length ? <RecoveryCodes codes={codes} /> : <Notice tone="danger" text={NO_CODES} />}
      {!codes.length && onSetUpAnother && (
        <Button label="Set up another second step" variant="outline" onPress={onSetUpAnother} />
      )}
      {mustSignIn && (
        <Notice
          tone="warning"
          text="Two-factor is enabled, but this session still needs to be verified. Sign in again and enter a code from your authenticator app."
        />
      )}
      <Checkbox label="I have saved my recovery codes" checked={isSaved} onChange={setSaved} />
      <Button label={button} size="lg" disabled={!isSaved} onPress={onDone} />
    </>
  );
}

const NO_CODES =
  'The server did not return recovery codes. Two-factor IS enabled, but you have no backup access. Ask an administrator to reissue your recovery codes before you rely on them.';
