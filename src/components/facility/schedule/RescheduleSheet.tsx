import { schedulingApi } from '@/core/api/endpoints/scheduling';
import { formatDateTime } from '@/core/rules/time';
import { readClock, readDay, valueOf, writeDateTime } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import { moveOf, titleOf, type Appointment, whenFault } from './agenda';
import { DatePresets } from './DatePresets';

interface RescheduleSheetProps {
  appointment: Appointment;
  refresh: () => unknown;
  onClose: () => void;
}

export function RescheduleSheet({ appointment, refresh, onClose }: RescheduleSheetProps) {
  const { id, patientName, startAt } = appointment;
  // Each opening begins with the time on record: a colleague may have moved it since.
  const { fields, bind, set } = useFields(asTyped(startAt));
  const { run, busy } = useAction();
  const isLocked = busy();
  const move = () => {
    const start = `${valueOf(readDay(fields.date))}T${valueOf(readClock(fields.time))}:00`;
    const scheduledAt = new Date(start).toISOString();
    return schedulingApi.reschedule(id, { scheduledAt, adminOverride: true });
  };
  const submit = () =>
    run('move', move, {
      check: () => whenFault(fields.date, fields.time),
      step: moveOf(appointment),
      ok: 'Appointment rescheduled',
      fail: 'Could not reschedule',
      about: patientName,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Reschedule appointment" locked={isLocked} onClose={onClose}>
      <Stack>
        <CardHead title={titleOf(appointment)} caption={formatDateTime(startAt)} />
        <DatePresets offered={[7, 14]} date={fields.date} onPick={(date) => set('date', date)} />
        <Input label="New date (YYYY-MM-DD)" placeholder="2026-07-20" {...bind('date')} />
        <Input label="New time (HH:MM)" placeholder="14:30" {...bind('time')} />
        <Button label="Confirm reschedule" loading={busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}

function asTyped(startAt?: number) {
  const [date = '', time = ''] = startAt ? writeDateTime(new Date(startAt)).split('T') : [];
  return { date, time };
}
