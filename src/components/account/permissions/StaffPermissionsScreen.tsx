import { type ReactNode, useState } from 'react';

import { useLoadParts } from '@/core/data/useLoad';
import { humanizeRole } from '@/core/rules/roles';
import { plural, titleCase } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { Freshness } from '@/ui/Freshness';
import { haptic } from '@/ui/haptic';
import { ErrorView } from '@/ui/lists/ErrorView';
import { ListScreen } from '@/ui/lists/ListScreen';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';
import { useErrorToast } from '@/ui/useErrorToast';

import { MemberPermissions } from './MemberPermissions';
import { loadModules, loadStaff, type StaffMember } from './staff';

/** An administrator's list of the facility's staff, and what each of them may do there. */
export function StaffPermissionsScreen() {
  const facilityId = useFacilityId() || null;
  const [selectedId, select] = useState<string | null>(null);
  const read = useLoadParts(
    facilityId,
    { staff: () => loadStaff(facilityId ?? ''), modules: () => loadModules(facilityId ?? '') },
    {},
    { on: 'open', fail: 'Could not load staff data' },
  );
  const { data, loading, error, reload, update } = read;
  useErrorToast(read);

  if (!facilityId) {
    return (
      <Page>
        <EmptyState
          emoji="🏥"
          title="No facility linked"
          description="Select an active facility appointment before managing staff permissions."
        />
      </Page>
    );
  }
  if (!data) {
    return <Page>{error && !loading ? <ErrorView message={error.message} onRetry={reload} /> : <LoadingList />}</Page>;
  }
  const member = data.staff.find(({ userId }) => userId === selectedId);
  if (member) {
    return (
      <Subject key={member.userId} name={member.name || member.email}>
        <MemberPermissions
          facilityId={facilityId}
          member={member}
          modules={data.modules}
          onClose={() => select((now) => (now === member.userId ? null : now))}
          onChanged={reload}
          onUpdated={(change) =>
            update((now) => ({
              ...now,
              staff: now.staff.map((one) => (one.userId === member.userId ? { ...one, ...change } : one)),
            }))
          }
        />
      </Subject>
    );
  }
  return (
    <ListScreen
      {...FRAME}
      data={data.staff}
      keyExtractor={({ userId }) => userId}
      ListHeaderComponent={
        <Stack gap="md" bottom="md">
          <Freshness of={read} />
          <Caption text="Tap a staff member to manage their permissions. Toggle modules on or off to control what they can do." />
        </Stack>
      }
      ListEmptyComponent={
        <EmptyState emoji="👥" title="No staff found" description="Invite staff to your facility first." />
      }
      renderItem={({ item }) => (
        <MemberCard
          member={item}
          onPress={() => {
            haptic.select();
            select(item.userId);
          }}
        />
      )}
    />
  );
}

const FRAME = { title: 'Staff Permissions', headerLeft: <BackNav />, maxWidth: 720 };

const Page = ({ children }: { children: ReactNode }) => (
  <Screen scroll {...FRAME} gap="md">
    {children}
  </Screen>
);

function MemberCard({ member, onPress }: { member: StaffMember; onPress: () => void }) {
  const { name, email, role, permissionCount, asksForSandbox, isLiveOnly, isSandboxAccount } = member;
  return (
    <Card onPress={onPress} gap="sm">
      <CardHead title={name || email} caption={email} />
      <Row wrap>
        <StatusBadge tone="neutral" dot={false} label={titleCase(humanizeRole(role))} />
        <Caption text={plural(permissionCount, 'permission')} />
        {asksForSandbox ? (
          <Text variant="caption" tone="warning" strong>
            📩 Sandbox Requested
          </Text>
        ) : (
          isLiveOnly && !isSandboxAccount && <Caption text="🔒 Live Only" />
        )}
      </Row>
    </Card>
  );
}
