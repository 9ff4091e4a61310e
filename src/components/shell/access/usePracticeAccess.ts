/*
 * Reads the signed-in doctor's own practice through a cached query and flattens the answer into
 * the fields and flags that screens use. The role decides both whether the query is enabled and
 * whether its data is passed on. The platform's "disabled" error code is turned from an error into
 * a flag. Small helpers beside the hook give the join address and the badge for a record scope.
 */
import { PRACTICE_DISABLED_CODE, practiceApi } from '@/core/api/endpoints/practice';
import { getErrorCode } from '@/core/api/errors';
import { getWebOrigin } from '@/core/api/settings';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { useAuthStore } from '@/core/session/authStore';
import type { StatusTone } from '@/ui/theme';

import { readPracticeMe } from './practiceMe';

export type PracticeAccess = ReturnType<typeof usePracticeAccess>;

export const PRACTICE_ME_KEY = 'pro.practice.me';

/** The signed-in doctor's own practice; nothing for anybody else. */
export function usePracticeAccess({ focused }: { focused?: boolean } = {}) {
  // canOwnPractice is a const declared further down; that works because the hook runs only after
  // the module has loaded.
  const enabled = useAuthStore(({ user }) => canOwnPractice(user?.role));
  const readMe = async () => readPracticeMe(await practiceApi.me());
  const query = useCachedQuery(PRACTICE_ME_KEY, readMe, { enabled, focused });
  const { loading, stale, fromCache, lastUpdatedAt, refresh } = query;

  // Independent practice is switched off: a state of the platform, no failure.
  const disabled = getErrorCode(query.error) === PRACTICE_DISABLED_CODE;
  // Whatever the query still holds is dropped for another role or while practice is disabled.
  // Everything below derives from it: practice, practiceId and gates become undefined, unmet is []
  // and active is false.
  const me = enabled && !disabled ? query.data : undefined;
  const practice = me?.practice;
  return {
    me,
    practice,
    practiceId: practice?.practiceId,
    active: practice?.status === 'active',
    gates: me?.gates,
    unmet: me?.unmet ?? [],
    awaitingVerification: me?.onboarding.status === 'submitted',
    disabled,
    error: disabled ? null : query.error,
    loading,
    stale,
    fromCache,
    lastUpdatedAt,
    refresh,
  };
}

export const canOwnPractice = (role: string | null | undefined): boolean => role === 'doctor';

/** Where patients join a practice. */
export const practiceJoinUrl = (): string => `${getWebOrigin()}/practice/join`;

/** How much of a patient's record a practice sees. */
export const scopeBadge = (recordScope: unknown): { label: string; tone: StatusTone } =>
  recordScope === 'full_record'
    ? { label: 'Whole Quenmara record', tone: 'warning' }
    : { label: 'This practice only', tone: 'info' };
