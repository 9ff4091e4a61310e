import { router } from 'expo-router';
import { useState } from 'react';

import { inWords, matchesSearch } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { Input } from '@/ui/fields/Input';
import { ListRow } from '@/ui/lists/ListRow';
import { ListState } from '@/ui/lists/ListState';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { canManageFacilityStaff, emptyAssignableStaffMessage } from './assignment';
import type { AssignableStaff } from './useAssignableStaff';

interface AssignSheetProps {
  staff: AssignableStaff;
  role?: string;
  disabled: boolean;
  isSending: boolean;
  onAssign: (userId: string) => void;
  onClose: () => void;
}

export function AssignSheet({ staff, role, disabled, isSending, onAssign, onClose }: AssignSheetProps) {
  const members = staff.data ?? [];
  const [search, setSearch] = useState('');
  const shown = members.filter((member) => matchesSearch(search, `${member.name} ${member.role}`));

  const openConsole = () => {
    onClose();
    router.push('/facility-console');
  };
  return (
    <Sheet visible locked={isSending} onClose={onClose} title="Assign message to staff">
      <Stack>
        <ListState
          of={{ ...staff, accessError: null }}
          isEmpty={!members.length}
          skeletons={2}
          whenStale="replace"
          failed={{
            title: "Couldn't load staff",
            description: 'Check your connection, then try again.',
            actionLabel: 'Retry',
          }}
          empty={{
            emoji: '👥',
            title: 'No active staff available',
            description: emptyAssignableStaffMessage(role),
            actionLabel: canManageFacilityStaff(role) ? 'Open facility console' : undefined,
            onAction: openConsole,
          }}
        >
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
        </ListState>
        <Button label="Cancel" variant="ghost" disabled={isSending} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
