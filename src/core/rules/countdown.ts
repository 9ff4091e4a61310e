import { splitDuration, toDate, twoDigits } from './time';

/** What is left of an exam: "1:02:05", "1:05". */
export function formatCountdown(ms: number): string {
  const { days, hours, minutes, seconds } = splitDuration(ms);
  const allHours = days * 24 + hours;
  return allHours ? `${allHours}:${twoDigits(minutes)}:${twoDigits(seconds)}` : `${minutes}:${twoDigits(seconds)}`;
}

/** What is left of a code that lives for minutes: "2:05", "45s". */
export function formatExpiryCountdown(seconds: number): string {
  const left = Math.max(0, Math.floor(seconds));
  return left < 60 ? `${left}s` : `${Math.floor(left / 60)}:${twoDigits(left % 60)}`;
}

export function secondsUntilExpiry(expiresAt: unknown, now = Date.now()): number {
  const end = toDate(expiresAt);
  return end ? Math.max(0, Math.ceil((end.getTime() - now) / 1000)) : 0;
}
