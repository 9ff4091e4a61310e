import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import { useLoad } from '@/core/data/useLoad';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { SwitchRow } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';
import { useLock } from '@/ui/useLock';

import { chosenAmong, loadRoutingOptions, OptionsState, type HandOnProps } from './handOn';

const MODES = [
  { value: 'assign_doctor', label: 'Assign Licensed MD' },
  { value: 'prompt_consultation', label: 'Prompt Consultation' },
  { value: 'cmo_governance', label: 'CMO / Platform Pharmacist' },
];
const GOVERNANCE = [
  { value: 'cmo', label: 'Chief Medical Officer (CMO)' },
  { value: 'platform_pharmacist', label: 'Platform Pharmacist' },
];
const URGENCIES = [
  { value: 'routine', label: 'Routine' },
  { value: 'priority', label: 'Priority' },
  { value: 'urgent_er_redirect', label: 'Urgent Emergency / 112' },
];
const USUAL_NOTE =
  'Patient submitted a clinical question inside support; escalated under licensed clinical governance.';

/** Support never answers a question about symptoms: somebody licensed does. */
export function ClinicalSheet({ ticket, onAnswer, refresh, onClose }: HandOnProps) {
  const { fields, bind, set } = useFields({
    mode: 'assign_doctor',
    doctor: '',
    role: 'cmo',
    urgency: 'priority',
    note: '',
  });
  const { mode, role, urgency } = fields;
  const [notifyPatient, setNotifyPatient] = useState(true);
  const options = useLoad(ticket.id, () => loadRoutingOptions(ticket.id), { on: 'open' });
  const { run, busy } = useAction();
  const isLocked = useLock(busy());
  const doctors = options.data?.doctors ?? [];
  const doctor = chosenAmong(doctors, fields.doctor);

  const escalation = {
    mode,
    targetDoctorId: mode === 'assign_doctor' ? doctor : undefined,
    targetRole: mode === 'cmo_governance' ? role : undefined,
    urgency,
    clinicalNote: fields.note.trim() || USUAL_NOTE,
    notifyPatient,
  };
  const escalate = () =>
    run('escalate', () => supportApi.escalateClinical(ticket.id, escalation), {
      check: () => mode === 'assign_doctor' && !doctor && 'Select a licensed doctor to assign this question.',
      ok: 'Clinical escalation saved.',
      tellLate: true,
      then: (answer) => {
        onAnswer(answer);
        onClose();
      },
      refresh,
    });

  return (
    <Sheet visible title="Escalate Medical Question" locked={isLocked} onClose={onClose}>
      <Stack>
        <Text muted>
          Never answer clinical symptoms inside general support. Route to a licensed Quenmara doctor, redirect to
          consultation, or escalate to CMO governance.
        </Text>
        <Choices
          label="Clinical Escalation Path"
          options={MODES}
          value={mode}
          onChange={(value) => set('mode', value)}
        />
        {mode === 'assign_doctor' && (
          <>
            <Choices
              label="Select Licensed Doctor"
              options={doctors}
              value={doctor}
              onChange={(value) => set('doctor', value)}
            />
            <OptionsState of={options} />
          </>
        )}
        {mode === 'cmo_governance' && (
          <Choices
            label="Governance role"
            hideLabel
            options={GOVERNANCE}
            value={role}
            onChange={(value) => set('role', value)}
          />
        )}
        <Choices
          label="Clinical Urgency"
          options={URGENCIES}
          value={urgency}
          onChange={(value) => set('urgency', value)}
        />
        <Input
          label="Non-PHI Clinical Triage Note"
          placeholder="Document triage action or emergency warning..."
          multiline
          {...bind('note')}
        />
        <SwitchRow title="Send Zero-PHI guidance to patient" isOn={notifyPatient} onChange={setNotifyPatient} />
        <Button label="Confirm Clinical Escalation" loading={busy()} onPress={escalate} />
      </Stack>
    </Sheet>
  );
}
