/*
 * Loads what the academy knows of the signed-in person, for learner roles only, and adds whether
 * they may see training. The query's own fields are passed through beside the role, so screens get
 * loading state and eligibility from one call.
 */
import { academyApi } from '@/core/api/endpoints/academy';
import { useCachedQuery } from '@/core/data/useCachedQuery';
import { canSeeTraining, isAcademyLearnerRole } from '@/core/rules/training/academy';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';

import { readAcademyLearner } from './academyLearner';

export type TrainingAccess = ReturnType<typeof useTrainingAccess>;

/**
 * One cache entry per person: the id 'a/b' gives pro.academy.me.a%2Fb, and without an id the key
 * ends in 'me'.
 */
export const trainingMeKey = (userId = ''): string => `pro.academy.me.${encodeURIComponent(userId) || 'me'}`;

/** Whether the signed-in person may learn at the training academy, and what it knows of them. */
export function useTrainingAccess({ focused }: { focused?: boolean } = {}) {
  const user = useAuthStore((session) => session.user);
  const isLearnerRole = isAcademyLearnerRole(user?.role);
  const readMe = async () => readAcademyLearner(await academyApi.me());
  const query = useCachedQuery(trainingMeKey(userIdOf(user)), readMe, {
    enabled: isLearnerRole,
    focused,
    ttlMs: 60_000,
  });
  const me = isLearnerRole ? query.data : undefined;
  return { ...query, role: user?.role, me, isLearnerRole, eligible: canSeeTraining(user?.role, me) };
}
