/** The tasks of an admission's care plan, and who may be given one. */
import { text, type Loose } from '@/core/base/readers';

import { readDateTime, readDay, valueOf } from '../typed';
import { labelOf } from '../words';

export interface HospitalCarePlanPayload {
  title: string;
  category: string;
  priority: string;
  /**
   * After normalizing, a moment in UTC such as "2026-07-27T13:30:00.000Z", or a bare day
   * "2026-07-27" when no time was typed.
   */
  scheduledFor: string;
  patientVisible: boolean;
  patientInstruction?: string;
  staffNotes?: string;
  assignedPractitionerRoleId?: string;
}

export interface HospitalCarePlanAssignee {
  practitionerRoleId: string;
  displayName: string;
  role: string;
  discipline: string;
}

/**
 * The first two mean that there is no list to show; the others come with one, even if it is out of
 * date or empty.
 */
export type HospitalCarePlanViewState =
  'initial-loading' | 'unavailable' | 'refreshing' | 'stale-error' | 'ready' | 'empty';

/**
 * The messages in `validateHospitalCarePlanPayload` spell these numbers out, so a limit changed
 * here has to be changed there too.
 */
export const TASK_LIMITS = { title: 200, patientInstruction: 500, staffNotes: 1000 };

export const hospitalCarePlanListKey = (task: Loose): string | null => text(task.taskId)?.trim() ?? null;

export const hospitalCarePlanTaskIsTerminal = (status: string): boolean =>
  ['completed', 'skipped', 'discontinued'].includes(status);

export function hospitalCarePlanViewState(
  list: readonly unknown[] | undefined,
  isLoading: boolean,
  error?: string | null,
): HospitalCarePlanViewState {
  // An undefined list has not arrived yet, unlike an empty one. Without a list an error outranks
  // loading, so a retry after a failed first load still reads "unavailable".
  if (!list) return error ? 'unavailable' : 'initial-loading';
  // With a list in hand loading comes first, so an earlier error gives way to "refreshing" during
  // a retry.
  if (isLoading) return 'refreshing';
  if (error) return 'stale-error';
  return list.length ? 'ready' : 'empty';
}

/**
 * The discipline that each role must have in the directory. A role left out here can't be given a
 * task.
 */
const DISCIPLINES = { doctor: 'medical', nurse: 'nursing' };

type Directory = readonly HospitalCarePlanAssignee[] | undefined;

/** The directory's first entry of that id, if it is a named doctor or nurse in their own discipline. */
export function hospitalCarePlanSelectedAssignee(directory: Directory, id: unknown): HospitalCarePlanAssignee | null {
  // The id must match exactly and is not trimmed for the caller: " nurse" is refused, not taken
  // for "nurse".
  if (typeof id !== 'string' || !id || id !== id.trim()) return null;
  const entry = directory?.find(({ practitionerRoleId }) => practitionerRoleId === id);
  // For an unlisted role `labelOf` falls back to null, which equals no discipline text, not even
  // an empty one.
  return entry && text(entry.displayName) && labelOf(DISCIPLINES, entry.role, null) === entry.discipline ? entry : null;
}

export const hospitalCarePlanEligibleAssigneeId = (directory: Directory, id: unknown): string | null =>
  hospitalCarePlanSelectedAssignee(directory, id)?.practitionerRoleId ?? null;

/**
 * Run this before `validateHospitalCarePlanPayload`, which doesn't trim: a title of blanks becomes
 * empty here and is then caught as missing. Optional texts that are blank become undefined. A time
 * that can't be read is passed on as typed, so that validation can report it.
 */
export const normalizeHospitalCarePlanPayload = (
  form: Omit<HospitalCarePlanPayload, 'priority'> & { priority?: string },
): HospitalCarePlanPayload => ({
  title: form.title.trim(),
  category: form.category,
  priority: form.priority || 'routine',
  scheduledFor: exactTaskTime(form.scheduledFor),
  patientVisible: form.patientVisible,
  patientInstruction: form.patientInstruction?.trim() || undefined,
  staffNotes: form.staffNotes?.trim() || undefined,
  assignedPractitionerRoleId: form.assignedPractitionerRoleId?.trim() || undefined,
});

/** A task is due on a day, or at a time of one. */
export const isTaskTime = (typed: string): boolean => Boolean(valueOf(readDateTime(typed)) ?? valueOf(readDay(typed)));

/** Typed by the ward's clock, and sent so that the server can't read it by another. A day stays one; so does nonsense. */
export const exactTaskTime = (typed: string): string => valueOf(readDateTime(typed))?.toISOString() ?? typed.trim();

/** The first thing that is wrong with it. */
export function validateHospitalCarePlanPayload(task: HospitalCarePlanPayload): string | null {
  // The empty defaults let the length checks below run on texts that normalizing left undefined.
  // The assignee is not checked here; `hospitalCarePlanEligibleAssigneeId` judges that against the
  // directory.
  const { title, category, priority, scheduledFor, patientVisible, patientInstruction = '', staffNotes = '' } = task;
  // The order decides which message is shown, as only the first fault is returned. An empty title
  // is therefore reported before a wrong category, whatever else is amiss.
  const faults: [isWrong: boolean, words: string][] = [
    [!title, 'Task title is required'],
    [title.length > TASK_LIMITS.title, 'Task title must be 200 characters or fewer'],
    [!['nursing', 'medical'].includes(category), 'Select a supported category'],
    [!['routine', 'urgent', 'stat'].includes(priority), 'Select a supported priority'],
    [!isTaskTime(scheduledFor), 'Enter a valid scheduled date and time'],
    [patientVisible && !patientInstruction, 'Patient instruction is required for a patient-visible task'],
    [!patientVisible && !!patientInstruction, 'Patient instruction is only allowed for patient-visible tasks'],
    [patientInstruction.length > TASK_LIMITS.patientInstruction, 'Patient instruction must be 500 characters or fewer'],
    [staffNotes.length > TASK_LIMITS.staffNotes, 'Staff notes must be 1,000 characters or fewer'],
  ];
  return faults.find(([isWrong]) => isWrong)?.[1] ?? null;
}
