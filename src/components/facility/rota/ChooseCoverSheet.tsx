import type { StaffMember } from '@/components/account/permissions/staff';
import type { ReadResult } from '@/core/data/useReading';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { EmptyState } from '@/ui/EmptyState';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { eligibleCover, staffNameAmong, whenOf, type ShiftSubstitution } from './rota';

interface ChooseCoverSheetProps {
  swap: ShiftSubstitution;
  staff: ReadResult<StaffMember[]>;
  hasFacility: boolean;
  onChoose: (userId: string) => void;
  onClose: () => void;
}

export function ChooseCoverSheet({ swap, staff, hasFacility, onChoose, onClose }: ChooseCoverSheetProps) {
  const eligible = staff.data && eligibleCover(staff.data, swap);
  return (
    <Sheet visible title="Choose who covers" onClose={onClose}>
      <Stack>
        <Text muted>{dots(whenOf(swap), titleCase(swap.role))}</Text>
        {!hasFacility && <Text>Only a manager at the facility can choose from its team.</Text>}
        {staff.loading && <LoadingList count={1} />}
        {staff.error && !staff.loading && (
          <EmptyState
            fill={false}
            variant="error"
            title="Could not load your team"
            description={staff.error.message}
            actionLabel="Try again"
            onAction={staff.refresh}
          />
        )}
        {eligible?.length === 0 && (
          <Text>No one else with this role is on your team. Deny the request or add staff first.</Text>
        )}
        {eligible?.map((member) => (
          <Button
            key={member.userId}
            label={staffNameAmong(member, eligible)}
            variant="outline"
            onPress={() => onChoose(member.userId)}
          />
        ))}
      </Stack>
    </Sheet>
  );
}
