/** What the ward's readers have in common. */
import { given, isRecord, listOf, type Loose } from '@/core/base/readers';
import { toDate } from '@/core/rules/time';

export const recordsOf = (answer: unknown): Loose[] => listOf(answer).filter(isRecord);

/** The first time that is set, in epoch milliseconds. */
export const momentOf = (...times: unknown[]): number | undefined => toDate(given(...times))?.getTime();
