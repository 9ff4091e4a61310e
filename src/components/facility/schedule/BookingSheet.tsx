import { useState } from 'react';

import { searchPatients, type AssistedPatientMatch } from '@/components/patient-identity/assistance/assistedPatient';
import { schedulingApi, type StaffBookingRequest } from '@/core/api/endpoints/scheduling';
import { localIsoDaysFromNow } from '@/core/rules/days';
import { readDay, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/Input';
import { PickOne } from '@/ui/PickOne';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';

import { NOT_A_DATE, timeFault } from './agenda';
import { DatePresets, type DaysAhead } from './DatePresets';

const MOST_HITS = 10;
const USUAL_REASON = '2-Week Follow-up / Revisit';
const REASONS: Partial<Record<DaysAhead, string>> = { 7: '1-Week Follow-up / Revisit', 14: USUAL_REASON };

interface BookingSheetProps {
  facilityId: string;
  refresh: () => unknown;
  onClose: () => void;
}

/** Mounted while open: each opening counts its days from today, and no note goes along with the next patient. */
export function BookingSheet({ facilityId, refresh, onClose }: BookingSheetProps) {
  const [patient, setPatient] = useState<AssistedPatientMatch | null>(null);
  const { fields, bind, set } = useFields(() => ({ date: localIsoDaysFromNow(14), time: '10:00' }));
  const [usualReason, setUsualReason] = useState(USUAL_REASON);
  const [note, setNote] = useState<{ text: string; patientId?: string }>();
  const reason = note?.text ?? usualReason;
  const { run, busy } = useAction();
  const isSending = busy();
  const date = fields.date.trim();
  const startTime = fields.time.trim();

  const choose = (next: AssistedPatientMatch | null) => {
    setPatient(next);
    if (!next || !note) return;
    const isTheirs = !note.patientId || note.patientId === next.id;
    setNote(isTheirs ? { ...note, patientId: next.id } : undefined);
  };
  const pickDay = (day: string, days: DaysAhead) => {
    set('date', day);
    if (!REASONS[days]) return;
    setUsualReason(REASONS[days]);
    setNote(undefined);
  };
  const booking: StaffBookingRequest = {
    patientId: patient?.id ?? '',
    facilityId: facilityId || null,
    date,
    startTime,
    type: 'video',
    reason: reason.trim() || USUAL_REASON,
  };
  const book = () =>
    run('book', () => schedulingApi.staffBook(booking), {
      check: () => {
        if (!patient) return 'Select a patient first';
        return valueOf(readDay(date)) ? timeFault(startTime) : NOT_A_DATE;
      },
      ok: `Visit booked for ${date} at ${startTime}`,
      fail: 'Could not book visit',
      about: patient?.name,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Schedule Visit / 2-Week Revisit" locked={isSending} onClose={onClose}>
      <Stack>
        {/* Nobody is chosen over the one whose booking is on its way. */}
        {isSending ? (
          <Text strong>{patient?.name}</Text>
        ) : (
          <PickOne
            label="Search patient by name, phone, or MRN"
            placeholder="Search patient..."
            button="Search Patient"
            min={1}
            max={MOST_HITS}
            search={(text) => searchPatients(text, MOST_HITS)}
            fail="Could not search patients"
            describe={(hit) => ({ title: hit === patient ? `Selected: ${hit.name}` : hit.name, subtitle: hit.contact })}
            chosen={patient}
            onChoose={choose}
          />
        )}
        <DatePresets offered={[1, 7, 14]} date={date} onPick={pickDay} />
        <Row equal={160}>
          <Input label="Date (YYYY-MM-DD)" {...bind('date')} />
          <Input label="Time (HH:MM)" {...bind('time')} />
        </Row>
        <Input
          label="Reason / Revisit Note"
          value={reason}
          onChangeText={(text) => setNote({ text, patientId: patient?.id })}
        />
        <Button label="Confirm Revisit Booking" loading={isSending} onPress={book} />
      </Stack>
    </Sheet>
  );
}
