import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Input } from '@/ui/Input';
import { useFields } from '@/ui/useFields';

import { OrderSheet } from './OrderSheet';
import type { OrderDesk } from './useOrderDesk';

export function ScheduleSheet({ desk }: { desk: OrderDesk }) {
  const { fields, bind } = useFields({ at: '', notes: '' });
  const at = fields.at.trim();
  const schedule = () =>
    desk.write('schedule', () => radiologyStaffApi.schedule(desk.order.id, at, fields.notes.trim() || undefined), {
      check: () => !at && 'Enter scheduled date & time (ISO or YYYY-MM-DD HH:mm)',
      ok: 'Appointment scheduled — patient notified',
      fail: 'Could not schedule exam',
      then: desk.close,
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
      <Input label="Scheduled Date & Time (ISO)" placeholder="2026-11-26T10:30:00Z" {...bind('at')} />
      <Input label="Prep / Station Notes (optional)" placeholder="Full bladder; Room 1" {...bind('notes')} />
    </OrderSheet>
  );
}
