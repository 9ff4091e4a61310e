import { useRef, useState } from 'react';

import { apiClient } from '@/core/api/client';
import { authApi, type ReauthSecret } from '@/core/api/endpoints/auth';
import { passkeyApi } from '@/core/api/endpoints/passkeys';
import { leavesOpen } from '@/core/api/errors';
import type { Id } from '@/core/api/path';
import { fieldsOf, listOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';

import { renewSession, useAuthStore } from './authStore';
import { mapPasskeyError, nicknameOf, registerPasskeyOnDevice, stepUpWithPasskey } from './passkeys';
import { userIdOf } from './sessionUser';
import { readSignIn } from './signIn';
import { runProtected, type Park, type StepUpOptions } from './stepUp';

export interface PasskeyRecord {
  id: string;
  nickname?: string;
  provider?: string;
  status?: string;
  createdAt?: unknown;
  lastUsedAt?: unknown;
}

/**
 * The account's passkeys, and every change to how it signs in. Where the server wants a fresh proof first, the change is
 * parked and `reauthRequired` set; it runs once the person has confirmed.
 */
export function usePasskeyManager({ autoLoad = true } = {}) {
  const list = useLoad('passkeys', async () => listOf(fieldsOf(await passkeyApi.list()).passkeys).map(readPasskey), {
    on: autoLoad ? 'open' : 'reload',
    fail: 'Could not load your passkeys.',
  });
  const refresh = list.reload;

  const askerId = useAuthStore(({ user }) => userIdOf(user));
  /**
   * Goes on with the fresh tokens that an answer brings, if it does. Its person is left alone: news of where they work
   * would start the screen over, with the recovery codes that come once. The profile is read again when those are safe.
   */
  const adoptSession = async (answer: unknown): Promise<boolean> => {
    const { tokens } = readSignIn(answer);
    if (tokens) await renewSession(askerId, tokens);
    return tokens !== undefined;
  };

  const parked = useRef<() => Promise<void>>(undefined);
  const [reauth, setReauth] = useState<'none' | 'one-factor' | 'mfa'>('none');

  const park: Park = (replay, mfaRequired) => {
    parked.current = replay;
    setReauth(mfaRequired ? 'mfa' : 'one-factor');
  };
  /** Takes the parked change out, so that it runs once. */
  const unpark = () => {
    const replay = parked.current;
    parked.current = undefined;
    setReauth('none');
    return replay;
  };

  const [isAdding, setAdding] = useState(false);

  const protect = <Answer>(
    action: () => Promise<Answer>,
    then?: (answer: Answer) => unknown,
    options?: StepUpOptions,
  ) => runProtected(action, then, options, park);

  const changeList = (change: () => Promise<unknown>, then?: (answer: unknown) => unknown) =>
    protect(
      () =>
        change().catch((failure: unknown) => {
          // It may have arrived all the same.
          if (leavesOpen(failure)) void refresh();
          throw failure;
        }),
      async (answer) => {
        await refresh();
        await then?.(answer);
      },
    );

  return {
    passkeys: list.data ?? [],
    loading: list.loading || list.isRefreshing,
    error: list.error?.message ?? null,
    refresh,
    protect,
    adoptSession,

    /** A passkey is being made, also after a proof: its answer may bring recovery codes, which come once. */
    isAdding,
    add: (nickname?: string, then?: (answer: unknown) => unknown) => {
      const end = () => setAdding(false);
      const make = () => {
        setAdding(true);
        return registerPasskeyOnDevice(nickname, askerId).catch((failure: unknown) => {
          end();
          throw failure;
        });
      };
      const follow = async (answer: unknown) => {
        if (await adoptSession(answer)) apiClient.clearMfaGate();
        // A list that doesn't load must not stand in the way of the codes.
        void refresh();
        await then?.(answer);
      };
      return protect(make, (answer) => follow(answer).finally(end));
    },
    rename: (id: Id, nickname: string, then?: (answer: unknown) => unknown) =>
      changeList(() => passkeyApi.rename(id, nicknameOf(nickname)), then),
    remove: (id: Id, then?: (answer: unknown) => unknown) => changeList(() => passkeyApi.remove(id), then),

    reauthState: reauth === 'none' ? ('idle' as const) : ('reauth_required' as const),
    reauthRequired: reauth !== 'none',
    reauthMfaRequired: reauth === 'mfa',
    /** False when the person closed the prompt: the change stays parked. */
    confirmWithPasskey: async (): Promise<boolean> => {
      try {
        await adoptSession(await stepUpWithPasskey());
      } catch (failure) {
        if (mapPasskeyError(failure) === 'cancelled') return false;
        throw failure;
      }
      await unpark()?.();
      return true;
    },
    confirmWithSecret: async (secret: ReauthSecret): Promise<void> => {
      await adoptSession(await authApi.reauth(secret));
      await unpark()?.();
    },
    cancelReauth: () => void unpark(),
  };
}

function readPasskey(answer: unknown): PasskeyRecord {
  const { id, nickname, provider, status, createdAt, lastUsedAt } = fieldsOf(answer);
  return {
    id: String(id),
    nickname: text(nickname),
    provider: text(provider),
    status: text(status),
    createdAt,
    lastUsedAt,
  };
}
