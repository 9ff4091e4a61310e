import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { hospitalCarePlanViewState } from '@/core/rules/ward/hospitalCarePlan';
import { inpatientAdmissionWritable } from '@/core/rules/ward/inpatientAdmission';
import { useAuthStore } from '@/core/session/authStore';

import { permitted } from '../permitted';
import { may } from '../rights';
import { loadAdmissionPlan, loadAssignees, readTask } from './carePlan';
import type { AdmissionResource } from './carePlanResource';
import { failureOf, usePlan } from './usePlan';

export type TaskBoardState = ReturnType<typeof useAdmissionPlan>;

/** An admission's tasks and who can be given one. Nothing is authored on data that may be out of date. */
export function useAdmissionPlan(resource: AdmissionResource) {
  const { admissionId } = resource;
  const role = useAuthStore((session) => session.user?.role);
  const read = usePlan(admissionId, () => loadAdmissionPlan(resource));
  const directory = useLoad(admissionId, () => loadAssignees(admissionId), {
    fail: 'Could not load eligible assignees',
  });
  const refresh = () => {
    // One that is there stays as it is: read after each write, it would hold up the next assignment.
    if (directory.error) void directory.refresh();
    return read.refresh();
  };
  // Somebody may be eligible by now.
  const reload = () => {
    void directory.refresh();
    return read.refresh();
  };
  const plan = permitted(read);
  const { data: assignees } = directory;
  // What it reads by itself moves no row under a finger.
  const isLoading = read.loading || read.isRefreshing;
  const message = failureOf(read);
  const directoryMessage = message ?? failureOf(directory);
  const isDirectoryLoading = isLoading || directory.loading || directory.isRevalidating;
  const directoryState = hospitalCarePlanViewState(assignees, isDirectoryLoading, directoryMessage);
  const isAuthor = may(role, 'planCare');
  const canAuthor = isAuthor && inpatientAdmissionWritable(plan, message);

  /** Shows the task that a write answered with at once: the server's whole list follows. */
  const reconcileHospitalTask = (answer: unknown) => {
    const task = readTask(fieldsOf(answer).task);
    if (task) read.update((held) => ({ ...held, tasks: withTask(held.tasks, task) }));
  };
  return {
    admissionId,
    read: { ...read, refresh },
    reload,
    directory,
    plan,
    taskState: hospitalCarePlanViewState(plan?.tasks, isLoading, message),
    assignees,
    directoryState,
    directoryMessage,
    isAuthor,
    canAuthor,
    canAssign: canAuthor && directoryState === 'ready',
    reconcileHospitalTask,
  };
}

const withTask = <Task extends { id: string }>(tasks: Task[], task: Task): Task[] =>
  tasks.some(({ id }) => id === task.id) ? tasks.map((one) => (one.id === task.id ? task : one)) : [...tasks, task];
