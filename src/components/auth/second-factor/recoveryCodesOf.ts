import { fieldsOf, listOf } from '@/core/base/readers';

/** The codes that came with a new second step, if any. */
export const recoveryCodesOf = (answer: unknown): string[] => listOf(fieldsOf(answer).recoveryCodes).map(String);
