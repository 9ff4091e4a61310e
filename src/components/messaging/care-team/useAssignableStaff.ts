import { careTeamAssignApi } from '@/core/api/endpoints/careTeam';
import { useLoad } from '@/core/data/useLoad';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { firstStr } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';

import { canAssignCareTeamThread } from './assignment';

export type AssignableStaff = ReturnType<typeof useAssignableStaff>;

/** Read with the inbox, so that the sheet has its rows when it opens; never for who may not assign. */
export function useAssignableStaff() {
  const canAssign = useAuthStore(({ user }) => canAssignCareTeamThread(user?.role));
  return useLoad(canAssign ? 'assignable' : null, loadAssignableStaff, { on: 'open' });
}

const loadAssignableStaff = async () =>
  recordsOf(await careTeamAssignApi.assignableStaff())
    .map(({ userId, displayName, role }) => ({
      id: wordOf(userId),
      name: firstStr(displayName) ?? 'Staff member',
      role: wordOf(role),
    }))
    .filter(({ id }) => id);
