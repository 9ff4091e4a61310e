import { useState } from 'react';

import { hospitalCarePlanApi as api } from '@/core/api/endpoints/wardOrders';
import { exactTaskTime, hospitalCarePlanEligibleAssigneeId, isTaskTime } from '@/core/rules/ward/hospitalCarePlan';
import { useAction } from '@/ui/sending/useAction';
import { useKept } from '@/ui/sending/useKept';

import type { HospitalCarePlanTask } from './carePlan';
import type { TaskBoardState } from './useAdmissionPlan';

type TaskAction = 'assign' | 'reschedule' | 'complete' | 'skip' | 'discontinue';

interface Transition {
  fault?: string | false;
  done: string;
  send: () => Promise<unknown>;
}

/** What can be done with one open task. Which of it the task's status allows is the server's to say. */
export function useTaskActions(task: HospitalCarePlanTask, board: TaskBoardState) {
  const { taskId } = task;
  const { admissionId, assignees, canAuthor, canAssign } = board;
  const [typed, setTyped] = useKept(`care task ${taskId} typed`, '');
  // Counted, since choosing somebody else and then the first again is a new decision.
  const [selection, setSelection] = useState({ id: '', count: 0 });
  const { run, busy } = useAction();

  const select = (id: string) => {
    if (id !== selection.id && hospitalCarePlanEligibleAssigneeId(assignees, id))
      setSelection({ id, count: selection.count + 1 });
  };
  const selectedId = hospitalCarePlanEligibleAssigneeId(assignees, selection.id);
  const text = typed.trim();
  const noReason = !text && 'A reason is required';
  const transitions: Record<TaskAction, Transition> = {
    assign: {
      fault: !(canAssign && selectedId) && 'Select a currently eligible assignee before assigning this task',
      done: 'assignment persisted',
      send: () => api.assign(admissionId, taskId, { practitionerRoleId: selection.id }),
    },
    reschedule: {
      fault: !isTaskTime(text) && 'Enter a valid ISO date and time before rescheduling',
      done: 'rescheduled',
      send: () => api.reschedule(admissionId, taskId, { scheduledFor: exactTaskTime(text) }),
    },
    complete: { done: 'completed', send: () => api.complete(admissionId, taskId) },
    skip: { fault: noReason, done: 'skipped', send: () => api.skip(admissionId, taskId, { reason: text }) },
    discontinue: {
      fault: noReason,
      done: 'discontinued',
      send: () => api.discontinue(admissionId, taskId, { reason: text }),
    },
  };

  const transitionHospitalTask = (action: TaskAction) => {
    const { fault, done, send } = transitions[action];
    const sendTyped = async () => {
      const answer = await send();
      setTyped((now) => (now === typed ? '' : now));
      return answer;
    };
    return run(action, sendTyped, {
      // Tried again with the same on the same task, it is the same.
      on: [text, selection, task],
      check: () => (canAuthor ? fault : 'This care plan task is read-only'),
      ok: `Task ${done}`,
      fail: `Could not ${action} task`,
      then: board.reconcileHospitalTask,
      refresh: board.read.refresh,
    });
  };
  const button = (action: TaskAction) => ({ loading: busy(action), onPress: () => transitionHospitalTask(action) });
  return { typed, setTyped, selectedId, select, button };
}
