import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { isCalendarDayPast, localDateKey } from '@/core/rules/days';
import { readDateTime, valueOf, writeDateTime } from '@/core/rules/typed';
import { Input } from '@/ui/Input';
import { useRecordFields } from '@/ui/useRecordFields';

import { OrderSheet } from './OrderSheet';
import { examStep } from './steps';
import type { OrderDesk } from './useOrderDesk';

export function ScheduleSheet({ desk }: { desk: OrderDesk }) {
  const { id, scheduledAt } = desk.order;
  const { fields, bind, set, reset } = useRecordFields(
    { at: scheduledAt ? writeDateTime(new Date(scheduledAt)) : '', notes: '' },
    `imaging appointment ${id}`,
  );
  // The field holds the device's own time, the server is told the zone.
  const date = valueOf(readDateTime(fields.at));
  const at = date?.toISOString() ?? '';
  const schedule = () =>
    desk.write('schedule', () => radiologyStaffApi.schedule(id, at, fields.notes.trim() || undefined), {
      check: () =>
        (!at && 'Enter scheduled date & time (ISO or YYYY-MM-DD HH:mm)') ||
        (isCalendarDayPast(localDateKey(date)) && 'That day is over. Enter when the patient is to come.'),
      step: examStep(desk.order),
      ok: 'Appointment scheduled — patient notified',
      fail: 'Could not schedule exam',
      then: () => {
        reset();
        // Should the patient be given another time, they are told again how to prepare.
        set('notes', fields.notes);
        desk.close();
      },
    });
  return (
    <OrderSheet
      desk={desk}
      name="schedule"
      title="Schedule Exam Appointment"
      submit="Confirm Schedule"
      sending="Scheduling…"
      onSubmit={schedule}
    >
      <Input label="Scheduled Date & Time (ISO)" placeholder="2026-11-26 10:30" {...bind('at')} />
      <Input label="Prep / Station Notes (optional)" placeholder="Full bladder; Room 1" {...bind('notes')} />
    </OrderSheet>
  );
}
