import { fieldsOf, text } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

export const NO_HANDOFF = 'Could not generate phone handoff code';

/** With it the patient goes on with a walk-in on their own phone. */
export interface PhoneHandoffToken {
  handoffCode: string;
  handoffUrl?: string;
  expiresAt?: string;
}

export function readHandoffToken(answer: unknown): PhoneHandoffToken {
  const fields = fieldsOf(answer);
  const handoffCode = firstStr(fields.handoffCode);
  if (!handoffCode) throw new Error(NO_HANDOFF);
  return { handoffCode, handoffUrl: text(fields.handoffUrl), expiresAt: firstStr(fields.expiresAt) };
}
