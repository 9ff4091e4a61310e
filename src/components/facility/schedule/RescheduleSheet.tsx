import { schedulingApi } from '@/core/api/endpoints/scheduling';
import { localDateKey } from '@/core/rules/days';
import { twoDigits } from '@/core/rules/time';
import { readClock, readDay, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/Input';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';

import { NOT_A_DATE, timeFault, type Appointment } from './agenda';
import { DatePresets } from './DatePresets';

interface RescheduleSheetProps {
  appointment: Appointment;
  refresh: () => unknown;
  onClose: () => void;
}

export function RescheduleSheet({ appointment: { id, patientName, startAt }, refresh, onClose }: RescheduleSheetProps) {
  const { fields, bind, set } = useFields(() => asTyped(startAt));
  const { run, busy } = useAction();
  const isLocked = busy();
  const day = valueOf(readDay(fields.date));

  const send = () => {
    const scheduledAt = new Date(`${day}T${valueOf(readClock(fields.time))}:00`).toISOString();
    return schedulingApi.reschedule(id, { scheduledAt, adminOverride: true });
  };
  const submit = () =>
    run('move', send, {
      check: () =>
        !day
          ? NOT_A_DATE
          : day < localDateKey()
            ? 'That day is over. Choose today or a later one.'
            : timeFault(fields.time),
      ok: 'Appointment rescheduled',
      fail: 'Could not reschedule',
      about: patientName,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Reschedule appointment" locked={isLocked} onClose={onClose}>
      <Stack>
        <DatePresets offered={[7, 14]} date={fields.date} onPick={(date) => set('date', date)} />
        <Input label="New date (YYYY-MM-DD)" placeholder="2026-07-20" {...bind('date')} />
        <Input label="New time (HH:MM)" placeholder="14:30" {...bind('time')} />
        <Button label="Confirm reschedule" loading={busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}

function asTyped(startAt?: number) {
  if (!startAt) return { date: '', time: '' };
  const start = new Date(startAt);
  return { date: localDateKey(start), time: `${twoDigits(start.getHours())}:${twoDigits(start.getMinutes())}` };
}
