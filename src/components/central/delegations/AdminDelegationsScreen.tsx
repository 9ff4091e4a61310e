import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { useLoad } from '@/core/data/useLoad';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { goBackOr } from '@/ui/goBackOr';
import { haptic } from '@/ui/haptic';
import { Input } from '@/ui/Input';
import { RecordState } from '@/ui/RecordState';
import { Screen } from '@/ui/Screen';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';

import { isSwitchedOff } from '../failures';

/** A site's assistant administrators, and what they did that waits for the site administrator's sign-off. */
export function AdminDelegationsScreen() {
  const facilityId = useFacilityId();
  const isAssistant = useAuthStore(({ user }) => user?.adminTier === 'assistant');
  const read = useLoad(`${facilityId} ${isAssistant}`, () => loadDelegations(facilityId, isAssistant), {
    fail: 'Could not load delegations',
  });
  const [userId, setUserId] = useState('');
  const { run, busy } = useAction();
  const { refresh } = read;

  const approve = (id: string) =>
    run(id, () => facilityAdminApi.approveAction(id), {
      ok: 'Approved',
      fail: 'Approve failed',
      buzz: 'success',
      refresh,
    });
  const deny = (id: string) =>
    run(id, () => facilityAdminApi.denyAction(id), {
      ok: 'Denied',
      fail: 'Deny failed',
      then: haptic.warning,
      refresh,
    });
  const delegate = () =>
    run('delegate', () => facilityAdminApi.delegateAdmin({ userId: userId.trim(), facilityId }), {
      ok: 'Assistant Admin delegated',
      fail: 'Delegation failed',
      buzz: 'success',
      then: () => setUserId(''),
      refresh,
    });

  return (
    <Screen
      scroll
      title="Delegations"
      subtitle={isAssistant ? 'Pending Site Admin sign-off' : 'Assistant Admins & approvals'}
      headerRight={<HeaderActions />}
      refreshing={read.isRefreshing}
      onRefresh={refresh}
    >
      <RecordState of={read} skeletons={3} whenStale="replace" idle={isSwitchedOff(read.error) && NOT_AVAILABLE}>
        {({ pending, assistants }) => (
          <Stack>
            <Columns>
              <Column>
                <Card title="Pending approvals" gap="md">
                  {!pending.length && <Text muted>{isAssistant ? NONE_ASKED : NONE_TO_SIGN}</Text>}
                  {pending.map(({ id, summary, actionKey }) => (
                    <Stack key={id} gap="sm">
                      <CardHead title={summary} caption={actionKey}>
                        {isAssistant && <StatusBadge label="Pending" tone="warning" />}
                      </CardHead>
                      <SmallButtons
                        buttons={[
                          !isAssistant && { label: 'Approve', loading: busy(id), onPress: () => approve(id) },
                          !isAssistant && {
                            label: 'Deny',
                            variant: 'secondary',
                            loading: busy(id),
                            onPress: () => deny(id),
                          },
                        ]}
                      />
                    </Stack>
                  ))}
                </Card>
              </Column>
              {!isAssistant && (
                <Column>
                  <Card title="Onboard Assistant Admin" gap="md">
                    <Text muted>
                      Staff user ID at this facility. Sensitive actions will need your approval by default.
                    </Text>
                    <Input
                      label="User ID"
                      autoCapitalize="none"
                      autoCorrect={false}
                      value={userId}
                      onChangeText={setUserId}
                    />
                    <Button label="Delegate" disabled={!userId.trim()} loading={busy('delegate')} onPress={delegate} />
                  </Card>
                  <Card title="Active assistants" gap="md">
                    {!assistants.length && <Text muted>No Assistant Admins yet.</Text>}
                    {assistants.map(({ id, assistantUserId, assistantRole }) => (
                      <CardHead key={id} title={assistantUserId} caption={assistantRole} />
                    ))}
                  </Card>
                </Column>
              )}
            </Columns>
            <Button label="Back" variant="ghost" onPress={() => goBackOr('/(tabs)')} />
          </Stack>
        )}
      </RecordState>
    </Screen>
  );
}

const NOT_AVAILABLE = {
  emoji: '🔗',
  title: 'Not available here',
  description: 'Admin delegation is not enabled on this deployment.',
};
const NONE_ASKED = 'No actions waiting. When you invite staff and approval is required, it appears here.';
const NONE_TO_SIGN = 'No Assistant Admin actions need your sign-off right now.';

async function loadDelegations(facilityId: string, isAssistant: boolean) {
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
