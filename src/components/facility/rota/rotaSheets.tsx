import type { StaffMember } from '@/components/account/permissions/staff';
import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import type { ReadResult } from '@/core/data/useReading';
import { localDateKey } from '@/core/rules/days';
import { formatDate } from '@/core/rules/time';
import { dots, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { CardHead } from '@/ui/CardHead';
import { Choices } from '@/ui/Choices';
import { EmptyState } from '@/ui/EmptyState';
import { FormSheet } from '@/ui/FormSheet';
import { Input } from '@/ui/Input';
import { LoadingList } from '@/ui/LoadingList';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { compact, useFields } from '@/ui/useFields';
import { useLock } from '@/ui/useLock';

import {
  eligibleCover,
  LEAVE_TYPES,
  leaveFormError,
  staffName,
  type Shift,
  type ShiftSubstitution,
  type Slot,
} from './rota';

interface RotaSheetProps {
  refresh: () => unknown;
  onClose: () => void;
}

const whenOf = ({ date, timeRange }: Slot) => dots(formatDate(date) || 'Shift', timeRange);

export const CoverSheet = ({ shift, ...sheet }: RotaSheetProps & { shift: Shift }) => (
  <FormSheet
    {...sheet}
    visible
    title="Ask for cover"
    above={
      <CardHead
        title={dots(whenOf(shift), shift.place)}
        caption="Your manager will choose a colleague to cover this shift. It stays yours until they approve."
      />
    }
    fields={[{ name: 'reason', label: 'Reason (optional)', multiline: true }]}
    submit="Send request"
    send={(typed) => enterpriseSchedulingApi.requestSubstitution(shift.shiftId, compact(typed))}
    ok="Cover requested. A manager will choose who covers it."
    fail="Could not request cover"
  />
);

export function LeaveSheet({ refresh, onClose }: RotaSheetProps) {
  const { fields, bind, set } = useFields({ leaveType: 'annual', startDate: '', endDate: '', reason: '' });
  const { run, busy } = useAction();
  const isLocked = useLock(busy());

  // The last day follows the first until it is given one of its own.
  const setFirstDay = (day: string) => {
    if (!fields.endDate || fields.endDate === fields.startDate) set('endDate', day);
    set('startDate', day);
  };
  const submit = () =>
    run('leave', () => enterpriseSchedulingApi.requestLeave({ ...fields, ...compact(fields) }), {
      check: () => leaveFormError(fields, localDateKey()),
      ok: 'Leave requested. Your manager will review it.',
      fail: 'Could not request leave',
      tellLate: true,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Request leave" locked={isLocked} onClose={onClose}>
      <Stack>
        <Choices
          label="Type of leave"
          hideLabel
          options={LEAVE_TYPES}
          value={fields.leaveType}
          onChange={(type) => set('leaveType', type)}
        />
        <Input
          label="First day (YYYY-MM-DD)"
          placeholder="2026-11-02"
          value={fields.startDate}
          onChangeText={setFirstDay}
        />
        <Input label="Last day (YYYY-MM-DD)" placeholder="2026-11-06" {...bind('endDate')} />
        <Input label="Reason" multiline {...bind('reason')} />
        <Caption text="Shifts on these days stay on the rota until your manager approves and arranges cover." />
        <Button label="Send request" loading={busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}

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
            label={staffName(member)}
            variant="outline"
            onPress={() => onChoose(member.userId)}
          />
        ))}
      </Stack>
    </Sheet>
  );
}
