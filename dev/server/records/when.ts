/** Seeds are dated from now, so that every day that the stand-in runs is a believable one. */
import { lagosDay } from '../../../src/core/rules/days';

export const minutesAgo = (minutes: number): string => new Date(Date.now() - minutes * 60_000).toISOString();
export const hoursAgo = (hours: number): string => minutesAgo(hours * 60);
export const daysAgo = (days: number): string => hoursAgo(days * 24);
export const now = (): string => minutesAgo(0);

/** "YYYY-MM-DD", so many days from today. */
export const dayIn = (days: number): string => lagosDay(days);
