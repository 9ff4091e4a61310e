import { fieldsOf, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';

/** A count or an amount; one that the server leaves out is 0. */
export const countOf = (value: unknown): number => finiteNumber(value) ?? 0;

/** The rows of an answer that came with its envelope. */
export const pageOf = (envelope: unknown): Loose[] => recordsOf(fieldsOf(envelope).data);
