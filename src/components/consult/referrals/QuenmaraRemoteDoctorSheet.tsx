import { useState } from 'react';

import { reviewRequestsApi } from '@/core/api/endpoints/opinions';
import { schedulingApi, type StaffBookingRequest } from '@/core/api/endpoints/scheduling';
import { TRIAGE_PRIORITIES } from '@/core/rules/choices';
import { lagosDay } from '@/core/rules/days';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { callForHelp } from '@/ui/sending/callForHelp';
import { useAction } from '@/ui/sending/useAction';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import { type KnownPatient, namedPatient, PatientEntry, patientFault, patientFields } from './PatientEntry';

const REVIEW_URGENCIES = TRIAGE_PRIORITIES;

const MODES = [
  { value: 'instant', label: 'Instant 24/7 Step-In' },
  { value: 'scheduled', label: 'Schedule Rounds' },
] as const;

const VISIT_TYPES = [
  { value: 'video', label: 'Video Call' },
  { value: 'chat', label: 'Chat Review' },
] as const;

interface RemoteDoctorSheetProps extends KnownPatient {
  visible: boolean;
  onClose: () => void;
  facilityId?: string;
  defaultMode?: 'instant' | 'scheduled';
  defaultReason?: string;
  defaultFindings?: string;
  onSuccess?: (answer: unknown) => void;
}

/** What outlives an opening: the same rounds are booked for one patient after another. */
interface Habits {
  urgency: (typeof REVIEW_URGENCIES)[number]['value'];
  /** Tomorrow, until somebody types another day. */
  date?: string;
  startTime: string;
  type: StaffBookingRequest['type'];
}

/** Calls in the platform's remote doctors: for one patient now, or for rounds at a set time. */
export function QuenmaraRemoteDoctorSheet(props: RemoteDoctorSheetProps) {
  const { visible, defaultMode, patientId, patientName, patientPhone, defaultReason, defaultFindings } = props;
  const [habits, setHabits] = useState<Habits>({ urgency: 'urgent', startTime: '09:00', type: 'video' });
  const scope = JSON.stringify([defaultMode, patientId, patientName, patientPhone, defaultReason, defaultFindings]);
  const keep = (change: Partial<Habits>) => setHabits((now) => ({ ...now, ...change }));
  return visible && <Request key={scope} {...props} habits={habits} keep={keep} />;
}

function Request(props: RemoteDoctorSheetProps & { habits: Habits; keep: (change: Partial<Habits>) => void }) {
  const { onClose, facilityId, defaultReason = '', defaultFindings = '', onSuccess, habits, keep } = props;
  const [mode, setMode] = useState(props.defaultMode ?? 'instant');
  const [patient, setPatient] = useState(namedPatient(props));
  const [tomorrow] = useState(() => lagosDay(1));
  const { patientId } = props;
  // What was written of nobody in particular is gone with its sheet.
  const [fields, write, sendWritten] = useSheetDraft(patientId ? `remote doctor ${patientId}` : undefined, {
    reason: defaultReason,
    findings: defaultFindings,
  });
  const bind = (name: keyof typeof fields) => ({
    value: fields[name],
    onChangeText: (text: string) => write((now) => ({ ...now, [name]: text })),
  });
  const { run, busy } = useAction({ exclusive: true });

  const isInstant = mode === 'instant';
  const reason = fields.reason.trim();
  const findings = fields.findings.trim() || undefined;
  const noReason = !reason && 'Enter the clinical reason or rounds summary';
  const finish = (answer: unknown) => {
    onSuccess?.(answer);
    onClose();
  };

  const requestNow = () => {
    const request = {
      facilityId: facilityId || undefined,
      ...patientFields(patient),
      reason,
      findings,
      urgencyHint: habits.urgency,
    };
    void run('request', () => sendWritten(() => reviewRequestsApi.create(request)), {
      check: () => noReason || patientFault(patient),
      ok: '24/7 Quenmara Remote Doctor alerted',
      ...callForHelp('Call a doctor directly.', 'Could not request Quenmara 24/7 Remote Doctor'),
      buzz: 'success',
      then: finish,
    });
  };

  const schedule = () => {
    const booking: StaffBookingRequest = {
      patientId: patient.id,
      date: (habits.date ?? tomorrow).trim(),
      startTime: habits.startTime.trim(),
      type: habits.type,
      reason,
      notes: findings,
      useCentralDoctor: true,
    };
    void run('schedule', () => sendWritten(() => schedulingApi.staffBook(booking)), {
      check: () => noReason || bookingFault(booking),
      ok: `Scheduled Quenmara Remote Doctor for ${booking.date} at ${booking.startTime}`,
      fail: 'Could not schedule Quenmara Remote Doctor',
      buzz: 'success',
      then: finish,
    });
  };

  return (
    <ConfirmSheet
      visible
      title="Quenmara 24/7 Remote Doctors"
      text="Request an instant remote doctor step-in right now, or book scheduled Quenmara Central morning rounds for your clinic or maternity home."
      verb={isInstant ? 'Request 24/7 Doctor Now' : 'Schedule Remote Doctor'}
      busy={busy()}
      onConfirm={isInstant ? requestNow : schedule}
      onClose={onClose}
    >
      <Choices label="When" hideLabel options={MODES} value={mode} onChange={setMode} />
      <PatientEntry
        patient={patient}
        onChange={setPatient}
        isKnown={!!props.patientId}
        search={{ facilityId, label: 'Search registered patient', placeholder: 'Type patient name, phone or MRN' }}
        unregistered={isInstant && { name: 'Patient name (or walk-in)', phone: 'Patient phone (required for walk-in)' }}
      />
      {isInstant ? (
        <Choices
          label="Clinical urgency"
          options={REVIEW_URGENCIES}
          value={habits.urgency}
          onChange={(urgency: Habits['urgency']) => keep({ urgency })}
        />
      ) : (
        <>
          <Row equal>
            <Input
              label="Rounds date"
              placeholder="YYYY-MM-DD"
              value={habits.date ?? tomorrow}
              onChangeText={(date) => keep({ date })}
            />
            <Input
              label="Start time"
              placeholder="09:00"
              value={habits.startTime}
              onChangeText={(startTime) => keep({ startTime })}
            />
          </Row>
          <Choices
            label="Visit type"
            hideLabel
            options={VISIT_TYPES}
            value={habits.type}
            onChange={(type: Habits['type']) => keep({ type })}
          />
        </>
      )}
      <Input
        label={isInstant ? 'Clinical concern / reason for doctor review' : 'Rounds focus / reason'}
        placeholder="e.g. Postpartum fever review, morning maternity rounds, persistent hypertension"
        multiline
        {...bind('reason')}
      />
      <Input
        label="Bedside vitals / findings (optional)"
        placeholder="BP, temp, pulse, rapid test findings"
        multiline
        {...bind('findings')}
      />
    </ConfirmSheet>
  );
}

/** Only the shapes are tested: whether there is such a day, and a doctor free on it, the server knows. */
function bookingFault({ patientId, date, startTime }: StaffBookingRequest) {
  if (!patientId) return 'Search and select a registered patient for scheduled rounds';
  const isShaped = /^\d{4}-\d\d-\d\d$/.test(date) && /^\d\d?:\d\d$/.test(startTime);
  return !isShaped && 'Enter rounds date (YYYY-MM-DD) and time (HH:MM)';
}
