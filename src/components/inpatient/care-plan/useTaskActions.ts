import { useState } from 'react';

import { hospitalCarePlanApi as api } from '@/core/api/endpoints/wardOrders';
import { exactTaskTime, hospitalCarePlanEligibleAssigneeId, isTaskTime } from '@/core/rules/ward/hospitalCarePlan';
import { useAction } from '@/ui/useAction';
import { useAttemptKey } from '@/ui/useAttemptKey';

import type { HospitalCarePlanTask } from './carePlan';
import type { TaskBoardState } from './useAdmissionPlan';

type TaskAction = 'assign' | 'reschedule' | 'complete' | 'skip' | 'discontinue';

interface Transition {
  /** Tried again unchanged, it keeps its key. */
  about: unknown;
  fault?: string | false;
  done: string;
  send: (key: string) => Promise<unknown>;
}

/** What can be done with one open task. Which of it the task's status allows is the server's to say. */
export function useTaskActions({ taskId }: HospitalCarePlanTask, board: TaskBoardState) {
  const { admissionId, assignees, canAuthor, canAssign } = board;
  const [typed, setTyped] = useState('');
  // Counted, since choosing somebody else and then the first again is a new decision.
  const [selection, setSelection] = useState({ id: '', count: 0 });
  const { run, busy } = useAction();
  const attempts = {
    assign: useAttemptKey('hospital-care-plan-assign', 'no-refusal'),
    reschedule: useAttemptKey('hospital-care-plan-reschedule', 'no-refusal'),
    complete: useAttemptKey('hospital-care-plan-complete', 'no-refusal'),
    skip: useAttemptKey('hospital-care-plan-skip', 'no-refusal'),
    discontinue: useAttemptKey('hospital-care-plan-discontinue', 'no-refusal'),
  };

  const select = (id: string) => {
    if (id !== selection.id && hospitalCarePlanEligibleAssigneeId(assignees, id))
      setSelection({ id, count: selection.count + 1 });
  };
  const selectedId = hospitalCarePlanEligibleAssigneeId(assignees, selection.id);
  const text = typed.trim();
  const withReason = { about: text, fault: !text && 'A reason is required' };
  const transitions: Record<TaskAction, Transition> = {
    assign: {
      about: selection,
      fault: !(canAssign && selectedId) && 'Select a currently eligible assignee before assigning this task',
      done: 'assignment persisted',
      send: (key) => api.assign(admissionId, taskId, { practitionerRoleId: selection.id }, key),
    },
    reschedule: {
      about: text,
      fault: !isTaskTime(text) && 'Enter a valid ISO date and time before rescheduling',
      done: 'rescheduled',
      send: (key) => api.reschedule(admissionId, taskId, { scheduledFor: exactTaskTime(text) }, key),
    },
    complete: { about: null, done: 'completed', send: (key) => api.complete(admissionId, taskId, key) },
    skip: { ...withReason, done: 'skipped', send: (key) => api.skip(admissionId, taskId, { reason: text }, key) },
    discontinue: {
      ...withReason,
      done: 'discontinued',
      send: (key) => api.discontinue(admissionId, taskId, { reason: text }, key),
    },
  };

  const transitionHospitalTask = (action: TaskAction) => {
    const { about, fault, done, send } = transitions[action];
    return run(action, () => attempts[action](about, send), {
      check: () => (canAuthor ? fault : 'This care plan task is read-only'),
      ok: `Task ${done}`,
      fail: `Could not ${action} task`,
      then: (answer) => {
        setTyped('');
        board.reconcileHospitalTask(answer);
      },
      refresh: board.read.reload,
    });
  };
  const button = (action: TaskAction) => ({ loading: busy(action), onPress: () => transitionHospitalTask(action) });
  return { typed, setTyped, selectedId, select, button };
}
