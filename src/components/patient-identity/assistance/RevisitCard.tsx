import { schedulingApi, type StaffBookingRequest } from '@/core/api/endpoints/scheduling';
import { localIsoDaysFromNow } from '@/core/rules/days';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { compact } from '@/ui/sending/useFields';

import { REVISIT_REASON, useStaffFacility } from './assistedPatient';
import type { AssistedAccount } from './useAssistedAccount';

const QUICK_PICKS = [
  { days: 7, label: '+7d (1 Week)' },
  { days: 14, label: '+14d (In 2 Weeks)' },
  { days: 28, label: '+28d (1 Month)' },
];

export function RevisitCard({ account }: { account: AssistedAccount }) {
  const { patientId, values, bind, change, write, busy } = account;
  const staffFacility = useStaffFacility();

  const book = () => {
    const { facilityId, date, startTime, reason } = compact<typeof values>(values);
    if (!date || !startTime) return;
    const booking: StaffBookingRequest = {
      patientId,
      facilityId: facilityId ?? staffFacility,
      date,
      startTime,
      type: 'video',
      reason: reason ?? REVISIT_REASON,
    };
    void write('revisit', () => schedulingApi.staffBook(booking), {
      ok: `Revisit booked for ${date} at ${startTime}`,
      fail: 'Could not book revisit',
      on: booking,
    });
  };

  return (
    <Card title="Schedule Follow-Up / 2-Week Revisit" gap="md">
      <Choices
        label="Revisit in"
        hideLabel
        options={QUICK_PICKS.map(({ days, label }) => ({ value: localIsoDaysFromNow(days), label }))}
        value={values.date}
        onChange={(date) => change({ date })}
      />
      <Input label="Revisit Date (YYYY-MM-DD)" autoCapitalize="none" {...bind('date')} />
      <Input label="Time (HH:MM)" autoCapitalize="none" {...bind('startTime')} />
      <Input label="Reason" {...bind('reason')} />
      <Button label="📅 Book 2-Week Revisit (+14d)" loading={busy('revisit')} onPress={book} />
    </Card>
  );
}
