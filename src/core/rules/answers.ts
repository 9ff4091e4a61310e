/** The few steps that most readers of an answer are made of. */
import { isRecord, listOf, type Loose } from '@/core/base/readers';

import { finiteNumber } from './numbers';
import { toDate } from './time';
import { firstStr, isFilled, toDisplayText } from './words';

export const recordsOf = (answer: unknown): Loose[] => listOf(answer).filter(isRecord);

/** The records of a list, each through its reader; what is no record is passed over. */
export const rowsOf = <Row>(answer: unknown, read: (fields: Loose, place: number) => Row): Row[] =>
  recordsOf(answer).map(read);

export const textsOf = (answer: unknown): string[] => listOf(answer).filter((entry) => typeof entry === 'string');

/** Whatever a list holds, as texts to be shown; what gives none is passed over. A text alone is a list of one. */
export const displayTextsOf = (answer: unknown): string[] =>
  (typeof answer === 'string' ? [answer] : listOf(answer)).map(toDisplayText).filter(isFilled);

/** How many entries a list has. An answer that is no list tells nothing, which is not 0. */
export const lengthOf = (answer: unknown): number | null => (Array.isArray(answer) ? answer.length : null);

/** A count or an amount, also when it comes as a text; one that is left out is 0. */
export const countOf = (value: unknown): number => finiteNumber(value) ?? 0;

/** The first true or false; nothing else counts as either. */
export const flagOf = (...values: unknown[]): boolean | undefined => values.find((value) => typeof value === 'boolean');

/** The first value fit to be shown, else the empty text. */
export const wordOf = (...values: unknown[]): string => firstStr(...values) ?? '';

/** The first finite number; a text is none. */
export const figureOf = (...values: unknown[]): number | undefined =>
  values.find((value): value is number => Number.isFinite(value));

/** The first readable time, in epoch milliseconds. */
export const timeOf = (...values: unknown[]): number | undefined => values.map(toDate).find(Boolean)?.getTime();

/** The first field that the answer has at all: a null stands, and ends the search. */
export const firstDefined = (...values: unknown[]): unknown => values.find((value) => value !== undefined);
