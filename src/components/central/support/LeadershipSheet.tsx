import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { Button } from '@/ui/Button';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { useFields } from '@/ui/useFields';
import { useLock } from '@/ui/useLock';

import { chosenAmong, OptionsState, type HandOnProps } from './handOn';

const CATEGORIES = [
  { value: 'support_escalation', label: 'Support' },
  { value: 'clinical_safety', label: 'Clinical' },
  { value: 'facility_operations', label: 'Site Ops' },
];
const PRIORITIES = ['normal', 'high', 'urgent'].map((value) => ({ value, label: value.toUpperCase() }));

const loadTargets = async () =>
  rowsOf(fieldsOf(await supportApi.getEscalationTargets()).targets, ({ role, label }) => ({
    value: wordOf(role),
    label: wordOf(label),
  }));

export function LeadershipSheet({ ticket, refresh, onClose }: HandOnProps) {
  const { fields, bind, set } = useFields({
    targetRole: '',
    category: 'support_escalation',
    priority: 'high',
    subject: `Support Escalation: ${ticket.subject}`.slice(0, 110),
    details: '',
  });
  const targets = useLoad(ticket.id, loadTargets, { on: 'open' });
  const { run, busy } = useAction();
  const isLocked = useLock(busy());

  const task = {
    ...fields,
    ticketId: ticket.id,
    targetRole: chosenAmong(targets.data ?? [], fields.targetRole),
    subject: fields.subject.trim(),
    details: fields.details.trim(),
  };
  const escalate = () =>
    run('escalate', () => supportApi.escalateToLeadership(task), {
      check: () =>
        !(task.targetRole && task.subject && task.details) &&
        'Select a recipient and enter subject and escalation details.',
      ok: 'Escalation logged and routed.',
      tellLate: true,
      then: onClose,
      refresh,
    });

  return (
    <Sheet visible title="Escalate to Central / Leadership" locked={isLocked} onClose={onClose}>
      <Stack>
        <Choices
          label="Target Team / Executive"
          options={targets.data ?? []}
          value={task.targetRole}
          onChange={(role) => set('targetRole', role)}
        />
        <OptionsState of={targets} />
        <Choices
          label="Category & Priority"
          options={CATEGORIES}
          value={task.category}
          onChange={(value) => set('category', value)}
        />
        <Choices
          label="Priority"
          hideLabel
          options={PRIORITIES}
          value={task.priority}
          onChange={(value) => set('priority', value)}
        />
        <Input label="Escalation Subject" {...bind('subject')} />
        <Input
          label="Escalation Details"
          placeholder="Describe what action Central Support or leadership needs to take..."
          multiline
          {...bind('details')}
        />
        <Button label="Submit Escalation" loading={busy()} onPress={escalate} />
      </Stack>
    </Sheet>
  );
}
