/** A facility's rota: shifts, who covers them, and leave. Its days are the facility's, not the device's. */
import type { StaffMember } from '@/components/account/permissions/staff';
import { ROTA_MANAGER_ROLES, type LeaveRequest } from '@/core/api/endpoints/shifts';
import { getErrorMessage, isSwitchedOff } from '@/core/api/errors';
import { text, type Loose } from '@/core/base/readers';
import { wordOf } from '@/core/rules/answers';
import { choicesOf } from '@/core/rules/choices';
import { statusIn } from '@/core/rules/statusIn';
import { formatDate } from '@/core/rules/time';
import { isDayText } from '@/core/rules/typed';
import { dots } from '@/core/rules/words';

/** When and where, of a shift and of a request to have it covered. */
export interface Slot {
  date: string;
  startTime: string;
  timeRange: string;
  place: string;
  role: string;
}

export interface Shift extends Slot {
  id: string;
  /** Empty for one that no request can name. */
  shiftId: string;
  status: string;
  endTime: string;
  offsetMinutes: number;
  isOnCall: boolean;
}

export interface ShiftSubstitution extends Slot {
  id: string;
  shiftId: string;
  status: string;
  fromStaffUserId: string;
  fromStaffName: string;
  toStaffUserId: string;
  toStaffName: string;
  requestedBy: string;
  reason: string;
}

export interface Leave {
  id: string;
  status: string;
  staffUserId: string;
  requestedBy: string;
  leaveType: string;
  startDate: string;
  endDate: string;
}

export const LEAVE_TYPES = choicesOf(['annual', 'sick', 'study', 'maternity', 'emergency', 'unpaid']);

export const isRotaManager = (role = ''): boolean => ROTA_MANAGER_ROLES.includes(role);

export const timeRange = ({ startTime, endTime }: Loose): string =>
  [wordOf(startTime), wordOf(endTime)].filter(Boolean).join(' – ') || 'Time not set';

export const shiftPlace = ({ area, resourceName, service }: Loose): string =>
  dots(text(area), text(resourceName), text(service));

/** For a shift without an id, what tells it from its neighbours. */
export function shiftKey(shift: Loose, place: number): string {
  const { facilityId, staffUserId, date, startTime, endTime, area, ward, role } = shift;
  const marks = [facilityId, staffUserId, date, startTime, endTime, area ?? ward, role, place];
  return wordOf(shift.shiftId, shift.id) || JSON.stringify(marks.map((mark) => wordOf(mark)));
}

/** West Africa's, unless the shift's start names its own. */
export function shiftOffsetMinutes({ startAt }: Loose): number {
  const [, sign, hours, minutes] = /([+-])(\d\d):(\d\d)$/.exec(wordOf(startAt)) ?? [];
  return sign ? (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes)) : 60;
}

const readSlot = (slot: Loose): Slot => ({
  date: wordOf(slot.date),
  startTime: wordOf(slot.startTime),
  timeRange: timeRange(slot),
  place: shiftPlace(slot),
  role: wordOf(slot.role),
});

export const whenOf = ({ date, timeRange }: Slot): string => dots(formatDate(date) || 'Shift', timeRange);

export const readShift = (shift: Loose, place = 0): Shift => ({
  ...readSlot(shift),
  id: shiftKey(shift, place),
  shiftId: wordOf(shift.shiftId),
  status: wordOf(shift.status),
  endTime: wordOf(shift.endTime),
  offsetMinutes: shiftOffsetMinutes(shift),
  isOnCall: shift.shiftType === 'on_call',
});

export const readSubstitution = (swap: Loose): ShiftSubstitution => ({
  ...readSlot(swap),
  id: wordOf(swap.substitutionId),
  shiftId: wordOf(swap.shiftId),
  status: wordOf(swap.status),
  fromStaffUserId: wordOf(swap.fromStaffUserId),
  fromStaffName: wordOf(swap.fromStaffName),
  toStaffUserId: wordOf(swap.toStaffUserId),
  toStaffName: wordOf(swap.toStaffName),
  requestedBy: wordOf(swap.requestedBy),
  reason: wordOf(swap.reason),
});

export const readLeave = (leave: Loose): Leave => ({
  id: wordOf(leave.leaveId),
  status: wordOf(leave.status),
  staffUserId: wordOf(leave.staffUserId),
  requestedBy: wordOf(leave.requestedBy),
  leaveType: wordOf(leave.leaveType),
  startDate: wordOf(leave.startDate),
  endDate: wordOf(leave.endDate),
});

export const dateKeyAtOffset = (offsetMinutes: number, now = new Date()): string =>
  new Date(now.getTime() + offsetMinutes * 60_000).toISOString().slice(0, 10);

export const previousDateKey = (key: string): string => dateKeyAtOffset(-24 * 60, new Date(`${key}T00:00:00Z`));

const isLive = statusIn('', 'scheduled', 'active');

/** A night shift goes on after midnight, until its end on the next day. */
function isAhead({ date, startTime, endTime, offsetMinutes }: Shift, now: Date): boolean {
  const today = dateKeyAtOffset(offsetMinutes, now);
  if (!date || date >= today) return true;
  const clock = new Date(now.getTime() + offsetMinutes * 60_000).toISOString().slice(11, 16);
  return date === previousDateKey(today) && endTime < startTime && clock < endTime;
}

const ahead = (shifts: Shift[], now: Date) =>
  shifts
    .filter((shift) => isAhead(shift, now))
    .sort((one, other) => one.date.localeCompare(other.date) || one.startTime.localeCompare(other.startTime));

export const upcomingShifts = (shifts: Shift[] = [], now = new Date()): Shift[] => ahead(shifts, now).filter(isLive);

export const cancelledUpcomingShifts = (shifts: Shift[] = [], now = new Date()): Shift[] =>
  ahead(shifts, now).filter(({ status }) => status === 'cancelled');

export const isPending = ({ status }: { status: string }): boolean => status === 'pending';

export const hasPendingCover = (shiftId: string, swaps: ShiftSubstitution[] = []): boolean =>
  !!shiftId && swaps.some((swap) => swap.shiftId === shiftId && isPending(swap));

export const canAskForCover = (shift: Shift, swaps?: ShiftSubstitution[]): boolean =>
  !!shift.shiftId && isLive(shift) && !hasPendingCover(shift.shiftId, swaps);

export const orderRequests = <Request extends { status: string }>(requests: Request[] = []): Request[] => [
  ...requests.filter(isPending),
  ...requests.filter((request) => !isPending(request)),
];

export const staffName = ({ name, email }: StaffMember): string => name || email || 'Staff member';

/** The email beside a name that two colleagues have. */
export const staffNameAmong = (member: StaffMember, all: StaffMember[]): string =>
  all.filter((one) => staffName(one) === staffName(member)).length > 1
    ? dots(staffName(member), member.email)
    : staffName(member);

export const eligibleCover = (staff: StaffMember[], swap: ShiftSubstitution): StaffMember[] =>
  staff.filter(
    ({ userId, role, status }) =>
      userId !== swap.fromStaffUserId && (!swap.role || role === swap.role) && (!status || status === 'active'),
  );

export function leaveFormError(form: LeaveRequest, today: string): string | null {
  const first = form.startDate.trim();
  const last = form.endDate.trim();
  if (!LEAVE_TYPES.some(({ value }) => value === form.leaveType)) return 'Choose the type of leave.';
  if (!isDayText(first)) return 'Enter the first day as YYYY-MM-DD, for example 2026-11-02.';
  if (!isDayText(last)) return 'Enter the last day as YYYY-MM-DD, for example 2026-11-06.';
  if (first > last) return 'The last day must be on or after the first day.';
  if (last < today) return 'Leave must end today or later.';
  return form.reason.trim() ? null : 'Add a short reason.';
}

export const rotaLoadError = (failure: unknown, fallback: string): string =>
  isSwitchedOff(failure)
    ? 'The rota is not switched on for your site yet. Please try again later.'
    : getErrorMessage(failure, fallback);
