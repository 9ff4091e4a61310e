import { enterpriseSchedulingApi } from '@/core/api/endpoints/shifts';
import { localDateKey } from '@/core/rules/days';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { timesIn } from '@/ui/sending/useDraft';
import { compact, useSheetFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { type Leave, LEAVE_TYPES, leaveFormError } from './rota';

interface LeaveSheetProps {
  /** The person's own requests, as last read. */
  asked?: Leave[];
  refresh: () => unknown;
  onClose: () => void;
}

const BLANK = { leaveType: 'annual', startDate: '', endDate: '', reason: '' };

/** Other leave, which the list may show only now, says nothing about this one. */
const daysOf = ({ leaveType, startDate, endDate }: Pick<Leave, 'leaveType' | 'startDate' | 'endDate'>) =>
  [leaveType, startDate.trim(), endDate.trim()].join(' ');

export function LeaveSheet({ asked, refresh, onClose }: LeaveSheetProps) {
  // One that is seen to have arrived may be cancelled, and the same days asked for anew.
  const { fields, bind, bindChoice, set, send } = useSheetFields('leave', BLANK, (typed) =>
    timesIn(asked?.map(daysOf), daysOf(typed)),
  );
  const { run, busy } = useAction();
  const isLocked = busy();

  // The last day follows the first until it is given one of its own.
  const setFirstDay = (day: string) => {
    if (!fields.endDate || fields.endDate === fields.startDate) set('endDate', day);
    set('startDate', day);
  };
  const submit = () =>
    run('leave', () => send(() => enterpriseSchedulingApi.requestLeave({ ...fields, ...compact(fields) })), {
      check: () => leaveFormError(fields, localDateKey()),
      ok: 'Leave requested. Your manager will review it.',
      fail: 'Could not request leave',
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Request leave" locked={isLocked} onClose={onClose}>
      <Stack>
        <Choices label="Type of leave" hideLabel options={LEAVE_TYPES} {...bindChoice('leaveType')} />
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
