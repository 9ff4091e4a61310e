import { getErrorMessage } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import { useLoadParts } from '@/core/data/useLoad';
import { hospitalCarePlanViewState } from '@/core/rules/ward/hospitalCarePlan';
import { inpatientAdmissionWritable } from '@/core/rules/ward/inpatientAdmission';
import { useAuthStore } from '@/core/session/authStore';

import { may } from '../rights';
import { loadAdmissionPlan, loadAssignees, readTask } from './carePlan';
import type { AdmissionResource } from './carePlanResource';
import { failureOf, NO_PLAN } from './planFailure';

export type TaskBoardState = ReturnType<typeof useAdmissionPlan>;

/** An admission's tasks and who can be given one. Nothing is authored on data that may be out of date. */
export function useAdmissionPlan(resource: AdmissionResource) {
  const { admissionId } = resource;
  const role = useAuthStore((session) => session.user?.role);
  const read = useLoadParts(
    admissionId,
    { plan: () => loadAdmissionPlan(resource) },
    { assignees: () => loadAssignees(admissionId) },
    { fail: NO_PLAN },
  );
  const { plan, assignees, failed } = read.data ?? {};
  const isLoading = read.loading || read.isRevalidating;
  const message = failureOf(read);
  const directoryFailure = !isLoading && failed?.assignees;
  const directoryMessage =
    message ?? (directoryFailure ? getErrorMessage(directoryFailure, 'Could not load eligible assignees') : undefined);
  const directoryState = hospitalCarePlanViewState(assignees, isLoading, directoryMessage);
  const isAuthor = may(role, 'planCare');
  const canAuthor = isAuthor && inpatientAdmissionWritable(plan, message);

  /** Shows the task that a write answered with at once, and then the server's whole list. */
  const reconcileHospitalTask = (answer: unknown) => {
    const task = readTask(fieldsOf(answer).task);
    if (task) read.update((held) => ({ ...held, plan: { ...held.plan, tasks: withTask(held.plan.tasks, task) } }));
    return read.reload();
  };
  return {
    admissionId,
    read,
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
