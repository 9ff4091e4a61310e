import {
  type HospitalCarePlanAssignee,
  hospitalCarePlanSelectedAssignee,
  hospitalCarePlanTaskIsTerminal,
} from '@/core/rules/ward/hospitalCarePlan';
import { formatDateTime } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { RadioRows } from '@/ui/fields/RadioRows';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Text } from '@/ui/Text';

import { StatusCard } from '../StatusCard';
import type { HospitalCarePlanTask } from './carePlan';
import { type Remarks, StateRemark } from './StateRemark';
import type { TaskBoardState } from './useAdmissionPlan';
import { useTaskActions } from './useTaskActions';

const TONES = { completed: 'success', skipped: 'danger', discontinued: 'danger' } as const;

interface TaskCardProps {
  task: HospitalCarePlanTask;
  board: TaskBoardState;
}

export function TaskCard({ task, board }: TaskCardProps) {
  const { title, status, category, priority, scheduledFor, patientInstruction, staffNotes, assigneeId } = task;
  return (
    <StatusCard
      title={title}
      caption={dots(titleCase(category), titleCase(priority), formatDateTime(scheduledFor))}
      badge={{ label: titleCase(status), tone: labelOf(TONES, status, 'warning' as const) }}
    >
      {!!patientInstruction && <Text>Patient instruction: {patientInstruction}</Text>}
      {!!staffNotes && <Text>Staff notes: {staffNotes}</Text>}
      <Text variant="caption">{assigneeLine(assigneeId, board.assignees)}</Text>
      {hospitalCarePlanTaskIsTerminal(status) ? (
        <Caption text="Terminal task · read-only" />
      ) : (
        <TaskActions task={task} board={board} />
      )}
    </StatusCard>
  );
}

const workOf = ({ role, discipline }: HospitalCarePlanAssignee) => dots(titleCase(role), titleCase(discipline));

function assigneeLine(id: string | undefined, directory?: HospitalCarePlanAssignee[]): string {
  if (!id) return 'Current assignee · Unassigned';
  const assignee = hospitalCarePlanSelectedAssignee(directory, id);
  return assignee
    ? dots('Current assignee', assignee.displayName, workOf(assignee))
    : 'Current assignee details are unavailable in the current eligible directory.';
}

const DIRECTORY_REMARKS: Remarks = {
  'initial-loading': 'Eligible assignee directory is loading. Assignment is disabled.',
  unavailable: 'Eligible assignees are unavailable. Retry the directory before assigning.',
  empty: 'No currently eligible assignees are available for this task.',
  refreshing: 'Refresh in progress. Retained choices are read-only.',
  'stale-error': 'Retained choices are stale. Retry before assigning.',
};

function TaskActions({ task, board }: TaskCardProps) {
  const { assignees = [], directoryState, canAuthor, canAssign } = board;
  const { typed, setTyped, selectedId, select, button } = useTaskActions(task, board);
  const choiceOf = (assignee: HospitalCarePlanAssignee) => {
    const { practitionerRoleId: id, displayName } = assignee;
    const isCurrent = id === task.assigneeId;
    const spoken = [displayName, assignee.role, assignee.discipline, isCurrent && 'current assignee'];
    return {
      value: id,
      label: dots(displayName, isCurrent && 'Current', id === selectedId && 'Selected'),
      hint: workOf(assignee),
      accessibilityLabel: spoken.filter(Boolean).join(', '),
      disabled: !canAssign,
    };
  };
  return (
    <>
      <RadioRows label="Assign or reassign" options={assignees.map(choiceOf)} value={selectedId} onChange={select} />
      <StateRemark state={directoryState} remarks={DIRECTORY_REMARKS} />
      <Button
        label={task.assigneeId ? 'Reassign' : 'Assign'}
        variant="outline"
        size="sm"
        disabled={!canAssign || !selectedId || selectedId === task.assigneeId}
        {...button('assign')}
      />
      <Input label="ISO date for reschedule, or reason for skip/discontinue" value={typed} onChangeText={setTyped} />
      <SmallButtons
        variant="outline"
        disabled={!canAuthor}
        buttons={[
          { label: 'Complete', variant: 'primary', ...button('complete') },
          { label: 'Reschedule', ...button('reschedule') },
          { label: 'Skip', ...button('skip') },
          { label: 'Discontinue', ...button('discontinue') },
        ]}
      />
    </>
  );
}
