import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { rowsOf, wordOf } from '@/core/rules/answers';

/** What an assistant did that counts only once the site's administrator has signed it off. */
export type PendingApproval = Delegations['pending'][number];

type Delegations = Awaited<ReturnType<typeof loadDelegations>>;

export async function loadDelegations(facilityId: string, isAssistant: boolean) {
  if (!facilityId) throw new Error('Select a facility appointment first.');
  const [pending, assistants] = await Promise.all([
    facilityAdminApi.pendingApprovals({ facilityId, scope: isAssistant ? 'mine' : 'auto' }),
    isAssistant ? [] : facilityAdminApi.listDelegations({ facilityId, status: 'active' }),
  ]);
  return {
    pending: rowsOf(pending, ({ actionId, summary, actionKey }) => ({
      id: wordOf(actionId),
      summary: wordOf(summary),
      actionKey: wordOf(actionKey),
    })),
    assistants: rowsOf(assistants, ({ delegationId, assistantUserId, assistantRole }) => ({
      id: wordOf(delegationId),
      assistantUserId: wordOf(assistantUserId),
      assistantRole: wordOf(assistantRole),
    })),
  };
}
