import { fieldsOf, type Loose } from '@/core/base/readers';
import { recordsOf } from '@/core/rules/answers';

/** The rows of an answer that came with its envelope. */
export const pageOf = (envelope: unknown): Loose[] => recordsOf(fieldsOf(envelope).data);
