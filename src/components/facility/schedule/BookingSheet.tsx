import {
  REVISIT_REASON,
  searchPatients,
  type AssistedPatientMatch,
} from '@/components/patient-identity/assistance/assistedPatient';
import { schedulingApi, type StaffBookingRequest } from '@/core/api/endpoints/scheduling';
import { localDateKey, localIsoDaysFromNow } from '@/core/rules/days';
import { Button } from '@/ui/Button';
import { Input } from '@/ui/fields/Input';
import { PickOne } from '@/ui/fields/PickOne';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useAttempt } from '@/ui/sending/useAttempt';
import { useKept } from '@/ui/sending/useKept';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { toast } from '@/ui/toast';

import { type Appointment, whenFault } from './agenda';
import { DatePresets, type DaysAhead } from './DatePresets';

const MOST_HITS = 10;
const REASONS: Partial<Record<DaysAhead, string>> = { 7: '1-Week Follow-up / Revisit', 14: REVISIT_REASON };

interface BookingSheetProps {
  facilityId: string;
  /** The appointments, as last read. */
  agenda?: Appointment[];
  refresh: () => unknown;
  onClose: () => void;
}

/** What was typed and chosen so far. The rest is proposed anew with each opening, counted from today. */
interface Typed {
  patient?: AssistedPatientMatch;
  /** In place of a date. */
  daysAhead?: DaysAhead;
  date?: string;
  time?: string;
  usualReason?: string;
  note?: { text: string; patientId?: string };
}

const NOTHING: Typed = {};

/** The next patient often comes on the same day. */
const forNext = (typed: Typed): Typed => ({ ...typed, patient: undefined, note: undefined });
const isSamePatient = (one: Typed, other: Typed) => one.patient?.id === other.patient?.id;

/** What stands in the fields. */
const shownOf = ({ daysAhead = 14, usualReason = REVISIT_REASON, note, date, time = '10:00' }: Typed) => ({
  date: date ?? localIsoDaysFromNow(daysAhead),
  time,
  reason: note?.text ?? usualReason,
});

function visitOf(typed: Typed): Omit<StaffBookingRequest, 'facilityId'> {
  const { date, time, reason } = shownOf(typed);
  return {
    patientId: typed.patient?.id ?? '',
    date: date.trim(),
    startTime: time.trim(),
    type: 'video',
    reason: reason.trim() || REVISIT_REASON,
  };
}

export function BookingSheet({ facilityId, agenda, refresh, onClose }: BookingSheetProps) {
  // One that is seen to have arrived may be cancelled, and the same hour booked anew. Another visit of theirs, which the
  // agenda may show only now, says nothing about it.
  const timesBooked = (sent: Typed) => {
    const { patientId, date, reason } = visitOf(sent);
    const isIt = (one: Appointment) =>
      one.patientId === patientId && one.reason === reason && localDateKey(new Date(one.startAt ?? 0)) === date;
    return agenda?.filter(isIt).length;
  };
  const [typed, setTyped] = useKept('revisit', NOTHING);
  const { send, lost } = useAttempt('revisit', timesBooked, (sent) => {
    toast.info(`${sent.patient?.name}: the first try has arrived after all.`);
    // Whoever is chosen by then keeps the day that was set.
    setTyped((now) => (isSamePatient(now, sent) ? forNext(now) : now));
  });
  const change = (changed: Typed) => setTyped((now) => ({ ...now, ...changed }));
  const { patient, note } = typed;
  const { date, time, reason } = shownOf(typed);
  const { run, busy } = useAction({ thing: 'revisit' });
  const isSending = busy();
  const close = () => {
    setTyped(lost ?? forNext);
    onClose();
  };

  const choose = (next: AssistedPatientMatch | null) => {
    // No note goes along with the next patient.
    const isTheirs = !next || !note?.patientId || note.patientId === next.id;
    change({
      patient: next ?? undefined,
      note: isTheirs ? note && { ...note, patientId: next?.id ?? note.patientId } : undefined,
    });
  };
  const pickDay = (_: string, days: DaysAhead) =>
    change({
      daysAhead: days,
      date: undefined,
      ...(REASONS[days] && { usualReason: REASONS[days], note: undefined }),
    });
  const booking = { ...visitOf(typed), facilityId: facilityId || null };
  const sendBooking = async () => {
    await send(typed, () => schedulingApi.staffBook(booking));
    setTyped(forNext);
  };
  const book = () =>
    run('book', sendBooking, {
      check: () => (patient ? whenFault(date, time) : 'Select a patient first'),
      ok: `Visit booked for ${booking.date} at ${booking.startTime}`,
      fail: 'Could not book visit',
      about: patient?.name,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Schedule Visit / 2-Week Revisit" locked={isSending} onClose={close}>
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
            chosen={patient ?? null}
            onChoose={choose}
          />
        )}
        <DatePresets offered={[1, 7, 14]} date={date} onPick={pickDay} />
        <Row equal={160}>
          <Input label="Date (YYYY-MM-DD)" value={date} onChangeText={(text) => change({ date: text })} />
          <Input label="Time (HH:MM)" value={time} onChangeText={(text) => change({ time: text })} />
        </Row>
        <Input
          label="Reason / Revisit Note"
          value={reason}
          onChangeText={(text) => change({ note: { text, patientId: patient?.id } })}
        />
        <Button label="Confirm Revisit Booking" loading={isSending} onPress={book} />
      </Stack>
    </Sheet>
  );
}
