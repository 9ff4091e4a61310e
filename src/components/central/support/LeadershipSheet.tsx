import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { inCapitals } from '@/core/rules/choices';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { HandOnProps } from './handOn';
import { OptionsState } from './OptionsState';

const CATEGORIES = [
  { value: 'support_escalation', label: 'Support' },
  { value: 'clinical_safety', label: 'Clinical' },
  { value: 'facility_operations', label: 'Site Ops' },
];
const PRIORITIES = inCapitals(['normal', 'high', 'urgent']);

const loadTargets = async () =>
  rowsOf(fieldsOf(await supportApi.getEscalationTargets()).targets, ({ role, label }) => ({
    value: wordOf(role),
    label: wordOf(label),
  }));

export function LeadershipSheet({ ticket, refresh, onClose }: HandOnProps) {
  const targets = useLoad(ticket.id, loadTargets, { on: 'open' });
  return (
    <FormSheet
      visible
      thing={`leadership ${ticket.id}`}
      about={ticket.subject}
      title="Escalate to Central / Leadership"
      above={<OptionsState of={targets} />}
      fields={[
        { name: 'targetRole', label: 'Target Team / Executive', options: targets.data ?? [] },
        { name: 'category', label: 'Category & Priority', options: CATEGORIES, habit: true },
        { name: 'priority', label: 'Priority', hideLabel: true, options: PRIORITIES, habit: true },
        { name: 'subject', label: 'Escalation Subject' },
        {
          name: 'details',
          label: 'Escalation Details',
          placeholder: 'Describe what action Central Support or leadership needs to take...',
          multiline: true,
        },
      ]}
      initial={{
        targetRole: targets.data?.[0]?.value,
        category: 'support_escalation',
        priority: 'high',
        subject: `Support Escalation: ${ticket.subject}`.slice(0, 110),
      }}
      check={({ targetRole, subject, details }) =>
        !(targetRole && subject.trim() && details.trim()) &&
        'Select a recipient and enter subject and escalation details.'
      }
      submit="Submit Escalation"
      send={({ subject, details, ...task }) =>
        supportApi.escalateToLeadership({
          ...task,
          ticketId: ticket.id,
          subject: subject.trim(),
          details: details.trim(),
        })
      }
      ok="Escalation logged and routed."
      refresh={refresh}
      onClose={onClose}
    />
  );
}
