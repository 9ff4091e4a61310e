import { useState } from 'react';

import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { isCalendarDayPast, localDateKey } from '@/core/rules/days';
import { readDateTime, valueOf, writeDateTime } from '@/core/rules/typed';
import { Input } from '@/ui/fields/Input';
import { useRecordFields } from '@/ui/sending/useRecordFields';

import { OrderSheet } from './OrderSheet';
import type { OrderDesk } from './useOrderDesk';

export function ScheduleSheet({ desk }: { desk: OrderDesk }) {
  const { id, scheduledAt } = desk.order;
  const { fields, bind, reset } = useRecordFields({ at: scheduledAt ? writeDateTime(new Date(scheduledAt)) : '' });
  // Should the patient be given another time, they are told again how to prepare.
  const [notes, setNotes] = useState('');
  // The field holds the device's own time, the server is told the zone.
  const date = valueOf(readDateTime(fields.at));
  const at = date?.toISOString() ?? '';
  const schedule = () =>
    desk.write('schedule', () => radiologyStaffApi.schedule(id, at, notes.trim() || undefined), {
      check: () =>
        (!at && 'Enter scheduled date & time (ISO or YYYY-MM-DD HH:mm)') ||
        (isCalendarDayPast(localDateKey(date)) && 'That day is over. Enter when the patient is to come.'),
      ok: 'Appointment scheduled — patient notified',
      fail: 'Could not schedule exam',
      then: () => {
        reset();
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
      <Input
        label="Prep / Station Notes (optional)"
        placeholder="Full bladder; Room 1"
        value={notes}
        onChangeText={setNotes}
      />
    </OrderSheet>
  );
}
