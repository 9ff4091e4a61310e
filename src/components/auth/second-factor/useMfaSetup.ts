import { router } from 'expo-router';
import { useState } from 'react';

import { signOutToLogin } from '@/components/shell/gates/signOut';
import { apiClient } from '@/core/api/client';
import { authApi } from '@/core/api/endpoints/auth';
import { getErrorMessage, hasStatus } from '@/core/api/errors';
import { fieldsOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { loadMfaStatus, type MfaStatus, readMfaStatus } from '@/core/session/mfaStatus';
import { describePasskeyError, isPasskeySupported, mapPasskeyError } from '@/core/session/passkeys';
import { readSignIn } from '@/core/session/signIn';
import { getPasskeyServerStatus } from '@/core/session/usePasskey';
import { usePasskeyManager } from '@/core/session/usePasskeyManager';
import { useFront } from '@/ui/screens/useFront';
import { useLeaveBlock } from '@/ui/screens/useLeaveBlock';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import { recoveryCodesOf } from './recoveryCodesOf';

export const DEFAULT_PASSKEY_NAME = 'Android phone';

/** What an authenticator app needs to show the account's codes. */
export interface AuthenticatorKey {
  secret?: string;
  qrUri?: string;
  /** The key of a setup that was begun before. */
  resumed: boolean;
}

export type Phase =
  | { at: 'loading' | 'already-enabled' | 'choose' | 'passkey-more' }
  | { at: 'error'; text: string }
  | { at: 'scan'; key: AuthenticatorKey }
  /** `next`: where the person goes once the codes are safe. */
  | { at: 'saved-codes'; codes: string[]; next: 'work' | 'sign in' | 'passkey-more' };

/** What is under way is known to the whole screen. */
export const SECOND_FACTOR = { thing: 'second factor' };

/** The way to a second step at sign-in. `appOnly`: the person has chosen an authenticator app already. */
export function useMfaSetup(appOnly: boolean) {
  const [phase, setPhase] = useState<Phase>({ at: 'loading' });
  const [account, setAccount] = useState({ hasTotp: false, passkeyCount: 0 });
  const manager = usePasskeyManager({ autoLoad: false });
  const { isInFront } = useFront();
  const { run, busy } = useAction(SECOND_FACTOR);
  // Whoever comes back while the key is still on its way asks for it anew: the former answer finds nobody here.
  const { run: ask } = useAction();
  // The answer brings recovery codes, which come once: nobody leaves before it, nor before they are safe.
  const isAddingPasskey = busy('passkey') || manager.isAdding;
  const mustStay = isAddingPasskey || busy('verify') || phase.at === 'saved-codes';
  useLeaveBlock(mustStay);

  // Its recovery codes come once: nothing that fails from here on may keep them out of sight. An answer that was lost is
  // undefined, and there are none to show.
  const appVerified = async (answer: unknown) => {
    const isUpgraded = await manager.adoptSession(answer).catch(no);
    if (isUpgraded) apiClient.clearMfaGate();
    setAccount((now) => ({ ...now, hasTotp: true }));
    setPhase({ at: 'saved-codes', codes: recoveryCodesOf(answer), next: isUpgraded ? 'work' : 'sign in' });
  };

  /** Asks for a key. While that waits for a proof of who is there, the person stays where they have chosen it. */
  const setUpApp = ({ regenerate = false } = {}) => {
    const isStarted = phase.at === 'scan';
    const chosenAt = ['choose', 'passkey-more', 'saved-codes'].includes(phase.at) ? phase : undefined;
    setPhase({ at: 'loading' });
    return ask(
      'app',
      () =>
        manager.protect(
          () => authApi.mfaSetup(regenerate),
          (answer) => setPhase({ at: 'scan', key: readKey(answer) }),
        ),
      {
        then: (outcome) => {
          if (outcome === 'reauth_required') setPhase(chosenAt ?? { at: 'error', text: CONFIRM_FIRST });
        },
        word: () => null,
        otherwise: (failure) => {
          if (!isEnabledAlready(failure)) {
            setPhase({ at: 'error', text: getErrorMessage(failure, 'Could not start two-factor setup') });
          } else if (isStarted) void appVerified(undefined);
          else setPhase({ at: 'already-enabled' });
        },
      },
    );
  };

  const opening = useLoad(
    'opening',
    async () => {
      const [status, passkeys] = await Promise.all([
        loadMfaStatus().catch(() => UNKNOWN),
        isPasskeySupported() ? getPasskeyServerStatus() : undefined,
      ]);
      setAccount({ hasTotp: status.enabled, passkeyCount: status.passkeyCount ?? 0 });
      const first = firstPhase(status, appOnly, passkeys?.staffMfa);
      if (first === 'scan') await setUpApp();
      else setPhase({ at: first });
    },
    { on: 'open' },
  );

  /** Whether the account needs another passkey may be known only later. */
  const showCodes = (codes: string[], isEnough: Promise<boolean>) => {
    setPhase({ at: 'saved-codes', codes, next: 'passkey-more' });
    void isEnough.then((enough) => enough && setPhase(withoutMore));
  };

  const passkeyAdded = async (answer: unknown) => {
    const codes = recoveryCodesOf(answer);
    setAccount((now) => ({ ...now, passkeyCount: now.passkeyCount + 1 }));
    const isEnough = readSignIn(answer).tokens ? Promise.resolve(true) : loadMfaStatus().then(meetsPolicy, no);
    if (codes.length) {
      showCodes(codes, isEnough);
    } else if (await isEnough) {
      toast.success('Passkey set up');
      if (isInFront()) goToWork();
    } else {
      setPhase({ at: 'passkey-more' });
    }
  };

  const addPasskey = () =>
    run('passkey', () => manager.add(DEFAULT_PASSKEY_NAME, passkeyAdded), {
      word: describePasskeyError,
      otherwise: (failure) => {
        if (mapPasskeyError(failure) === 'codes_lost') showCodes([], loadMfaStatus().then(meetsPolicy, no));
      },
    });

  return {
    phase,
    mustStay,
    manager,
    /** For the sheet that asks for a proof. */
    proof: {
      hasTotp: account.hasTotp,
      canUsePasskey: isPasskeySupported() && account.passkeyCount > 0,
      passkeyOnly: !account.hasTotp && account.passkeyCount > 0,
    },
    retry: () => {
      setPhase({ at: 'loading' });
      void opening.reload();
    },
    setUpApp,
    appVerified,
    addPasskey,
    /** Another second step brings recovery codes of its own, where those of this one never came. */
    setUpAnother: account.hasTotp ? (isPasskeySupported() ? addPasskey : undefined) : () => setUpApp(),
    isAddingPasskey,
    codesSaved: () => {
      if (phase.at !== 'saved-codes') return;
      if (phase.next === 'passkey-more') setPhase({ at: 'passkey-more' });
      else if (phase.next === 'sign in') void signOutToLogin();
      else goToWork();
    },
  };
}

export function goToWork(): void {
  apiClient.clearMfaGate();
  void useAuthStore.getState().refreshMe();
  router.replace('/(tabs)');
}

function firstPhase({ enabled, isOn, hasMfa, passkeyCount = 0 }: MfaStatus, appOnly: boolean, offersPasskeys = false) {
  if (appOnly ? enabled : isOn) return 'already-enabled';
  if (!appOnly && passkeyCount > 0 && hasMfa === false) return 'passkey-more';
  return !appOnly && offersPasskeys ? 'choose' : 'scan';
}

const CONFIRM_FIRST = 'Confirm it’s you to set up an authenticator app.';

/** What a status that can't be read counts as. */
const UNKNOWN = readMfaStatus(undefined);

export const isEnabledAlready = (failure: unknown) =>
  hasStatus(failure, 400) && /already enabled/i.test(getErrorMessage(failure));

const readKey = (answer: unknown): AuthenticatorKey => {
  const { secret, qrUri, resumed } = fieldsOf(answer);
  return { secret: text(secret), qrUri: text(qrUri), resumed: resumed === true };
};

/** The word that the passkey is enough can come when the person has been asked for more already. */
const withoutMore = (phase: Phase): Phase => {
  if (phase.at === 'saved-codes') return { ...phase, next: 'work' };
  return phase.at === 'passkey-more' ? { at: 'already-enabled' } : phase;
};

const meetsPolicy = ({ hasMfa }: MfaStatus) => hasMfa === true;
const no = () => false;
