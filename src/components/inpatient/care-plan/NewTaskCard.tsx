import { hospitalCarePlanApi } from '@/core/api/endpoints/wardOrders';
import { choicesOf } from '@/core/rules/choices';
import {
  normalizeHospitalCarePlanPayload,
  TASK_LIMITS,
  validateHospitalCarePlanPayload,
} from '@/core/rules/ward/hospitalCarePlan';
import { writeDateTime } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { useAction } from '@/ui/sending/useAction';
import { timesIn } from '@/ui/sending/useDraft';
import { useDraftFields, useFields } from '@/ui/sending/useFields';

import { READ_ONLY } from '../admission/useChart';
import { PRIORITIES } from '../priorities';
import type { TaskBoardState } from './useAdmissionPlan';

const CATEGORIES = choicesOf(['nursing', 'medical']);
const VISIBILITIES = [
  { value: 'staff', label: 'Staff only' },
  { value: 'visible', label: 'Patient visible' },
];

/** `scheduledFor` is only that of a task that was sent: the list shows it at that time, and each shift has its mouth care. */
const TEXTS = { title: '', patientInstruction: '', staffNotes: '', scheduledFor: '' };

/** Chosen anew each time: a time that was proposed yesterday is over. */
const proposal = () => ({
  category: 'nursing',
  priority: 'routine',
  scheduledFor: writeDateTime(new Date(Date.now() + 3_600_000)),
  visibility: 'staff',
});

export function NewTaskCard({ board }: { board: TaskBoardState }) {
  const { admissionId, canAuthor } = board;
  const subject = `care task ${admissionId}`;
  const { fields: chosen, bind, bindChoice } = useFields(proposal);
  const {
    fields: texts,
    bind: bindText,
    reset,
    attempt,
  } = useDraftFields(subject, TEXTS, ({ title, scheduledFor }) =>
    timesIn(
      board.plan?.tasks.filter((one) => one.scheduledFor === scheduledFor).map((one) => one.title),
      title,
    ),
  );
  const { run, busy } = useAction({ thing: subject });

  const patientVisible = chosen.visibility === 'visible';
  const patientInstruction = patientVisible ? texts.patientInstruction : undefined;
  const task = normalizeHospitalCarePlanPayload({ ...texts, ...chosen, patientVisible, patientInstruction });
  const create = async () => {
    const sent = { ...texts, scheduledFor: task.scheduledFor };
    const answer = await attempt.send(sent, () => hospitalCarePlanApi.create(admissionId, task));
    reset();
    return answer;
  };
  const createHospitalTask = () =>
    run('create', create, {
      check: () => (canAuthor ? validateHospitalCarePlanPayload(task) : READ_ONLY),
      ok: 'Care plan task persisted',
      fail: 'Could not create care plan task',
      then: board.reconcileHospitalTask,
      refresh: board.read.refresh,
    });

  const editable = !busy();
  return (
    <Card title="New persisted task" gap="md">
      <Caption text="Hospital admission task lifecycle. Notes remain separate clinical documentation." />
      <Input label="Internal task title" maxLength={TASK_LIMITS.title} editable={editable} {...bindText('title')} />
      <Choices label="Category" options={CATEGORIES} disabled={busy()} {...bindChoice('category')} />
      <Choices label="Priority" options={PRIORITIES} disabled={busy()} {...bindChoice('priority')} />
      <Input label="Scheduled ISO date/time" autoCapitalize="none" editable={editable} {...bind('scheduledFor')} />
      <Choices label="Visibility" options={VISIBILITIES} disabled={busy()} {...bindChoice('visibility')} />
      {patientVisible && (
        <Input
          multiline
          label="Required patient instruction"
          maxLength={TASK_LIMITS.patientInstruction}
          editable={editable}
          {...bindText('patientInstruction')}
        />
      )}
      <Input
        multiline
        label="Optional staff notes"
        maxLength={TASK_LIMITS.staffNotes}
        editable={editable}
        {...bindText('staffNotes')}
      />
      <Button label="Create task" loading={busy()} disabled={!canAuthor} onPress={createHospitalTask} />
      {!canAuthor && (
        <Caption text="Task authoring is read-only until current user, facility, admission, and active admission authority are confirmed." />
      )}
    </Card>
  );
}
