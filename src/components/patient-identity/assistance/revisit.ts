import { twoDigits } from '@/core/rules/time';

export const DEFAULT_REASON = '2-Week Follow-up / Revisit';

/** "YYYY-MM-DD", so many days from today on the device's calendar. */
export function localDayIn(days: number): string {
  const day = new Date();
  day.setDate(day.getDate() + days);
  return `${day.getFullYear()}-${twoDigits(day.getMonth() + 1)}-${twoDigits(day.getDate())}`;
}
