import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import { useLoad } from '@/core/data/useLoad';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { loadRoutingOptions, type HandOnProps } from './handOn';
import { OptionsState } from './OptionsState';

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
export function ClinicalSheet({ ticket, onAnswer, ...sheet }: HandOnProps) {
  const [notifyPatient, setNotifyPatient] = useState(true);
  const options = useLoad(ticket.id, () => loadRoutingOptions(ticket.id), { on: 'open' });
  const doctors = options.data?.doctors ?? [];
  return (
    <FormSheet
      {...sheet}
      visible
      thing={`clinical question ${ticket.id}`}
      about={ticket.subject}
      title="Escalate Medical Question"
      intro="Never answer clinical symptoms inside general support. Route to a licensed Quenmara doctor, redirect to consultation, or escalate to CMO governance."
      above={<OptionsState of={options} />}
      fields={[
        { name: 'mode', label: 'Clinical Escalation Path', options: MODES },
        {
          name: 'doctor',
          label: 'Select Licensed Doctor',
          options: doctors,
          habit: true,
          when: ({ mode }) => mode === 'assign_doctor',
        },
        {
          name: 'role',
          label: 'Governance role',
          hideLabel: true,
          options: GOVERNANCE,
          habit: true,
          when: ({ mode }) => mode === 'cmo_governance',
        },
        { name: 'urgency', label: 'Clinical Urgency', options: URGENCIES },
        {
          name: 'note',
          label: 'Non-PHI Clinical Triage Note',
          placeholder: 'Document triage action or emergency warning...',
          multiline: true,
        },
      ]}
      initial={{ mode: 'assign_doctor', doctor: doctors[0]?.value, role: 'cmo', urgency: 'priority' }}
      check={({ mode, doctor }) =>
        mode === 'assign_doctor' && !doctor && 'Select a licensed doctor to assign this question.'
      }
      submit="Confirm Clinical Escalation"
      send={({ mode, doctor, role, urgency, note }) =>
        supportApi.escalateClinical(ticket.id, {
          mode,
          targetDoctorId: mode === 'assign_doctor' ? doctor : undefined,
          targetRole: mode === 'cmo_governance' ? role : undefined,
          urgency,
          clinicalNote: note.trim() || USUAL_NOTE,
          notifyPatient,
        })
      }
      ok="Clinical escalation saved."
      then={onAnswer}
    >
      <SwitchRow title="Send Zero-PHI guidance to patient" isOn={notifyPatient} onChange={setNotifyPatient} />
    </FormSheet>
  );
}
