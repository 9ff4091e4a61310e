import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { facilityAdminApi } from '@/core/api/endpoints/facilityAdmin';
import { isSwitchedOff } from '@/core/api/errors';
import { useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Input } from '@/ui/fields/Input';
import { RecordState } from '@/ui/lists/RecordState';
import { goBackOr } from '@/ui/screens/goBackOr';
import { Screen } from '@/ui/screens/Screen';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { loadDelegations } from './delegations';
import { PendingApprovals } from './PendingApprovals';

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

  const delegate = () =>
    run('delegate', () => facilityAdminApi.delegateAdmin({ userId: userId.trim(), facilityId }), {
      about: userId.trim(),
      ok: 'Assistant Admin delegated',
      fail: 'Delegation failed',
      buzz: 'success',
      // An ID that was typed meanwhile is the next assistant's.
      then: () => setUserId((typed) => (typed === userId ? '' : typed)),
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
                <PendingApprovals pending={pending} isAssistant={isAssistant} refresh={refresh} />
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
                    <Button label="Delegate" disabled={!userId.trim()} loading={busy()} onPress={delegate} />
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
