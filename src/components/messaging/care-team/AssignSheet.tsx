import { router } from 'expo-router';
import { useState } from 'react';

import { careTeamAssignApi } from '@/core/api/endpoints/careTeam';
import { useLoad } from '@/core/data/useLoad';
import { recordsOf, wordOf } from '@/core/rules/answers';
import { firstStr, inWords } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { Input } from '@/ui/Input';
import { ListRow } from '@/ui/ListRow';
import { LoadingList } from '@/ui/LoadingList';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';

import { canAssignCareTeamThread, canManageFacilityStaff, emptyAssignableStaffMessage } from './assignment';

interface AssignSheetProps {
  staff: AssignableStaff;
  role?: string;
  disabled: boolean;
  onAssign: (userId: string) => void;
  onClose: () => void;
}

export function AssignSheet({ staff, role, disabled, onAssign, onClose }: AssignSheetProps) {
  const { data: members = [], loading, error, reload } = staff;
  const [search, setSearch] = useState('');
  const wanted = search.trim().toLowerCase();
  const shown = members.filter((member) => `${member.name} ${member.role}`.toLowerCase().includes(wanted));

  const openConsole = () => {
    onClose();
    router.push('/facility-console');
  };
  return (
    <Sheet visible onClose={onClose} title="Assign message to staff">
      <Stack>
        {loading ? (
          <LoadingList count={2} />
        ) : error ? (
          <EmptyState
            variant="error"
            title="Couldn't load staff"
            description="Check your connection, then try again."
            actionLabel="Retry"
            onAction={reload}
          />
        ) : members.length === 0 ? (
          <EmptyState
            emoji="👥"
            title="No active staff available"
            description={emptyAssignableStaffMessage(role)}
            actionLabel={canManageFacilityStaff(role) ? 'Open facility console' : undefined}
            onAction={openConsole}
          />
        ) : (
          <Stack gap="none">
            <Input
              label="Search active staff"
              autoCapitalize="none"
              autoCorrect={false}
              value={search}
              onChangeText={setSearch}
            />
            {shown.map((member) => (
              <ListRow
                key={member.id}
                title={member.name}
                subtitle={inWords(member.role) || 'Staff'}
                showChevron
                divider
                disabled={disabled}
                onPress={() => onAssign(member.id)}
              />
            ))}
            {shown.length === 0 && (
              <EmptyState
                emoji="🔎"
                title="No matching staff"
                description="Try a different name or role."
                actionLabel="Clear search"
                onAction={() => setSearch('')}
              />
            )}
          </Stack>
        )}
        <Button label="Cancel" variant="ghost" onPress={onClose} />
      </Stack>
    </Sheet>
  );
}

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
