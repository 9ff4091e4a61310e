/** A flag tells the ward team why a patient needs watching. Patients never see one. */
import { text, type Loose } from '@/core/base/readers';

export const ATTENTION_FLAG_REASON_LIMIT = 500;

const ROLES: unknown[] = ['doctor', 'nurse', 'midwife', 'hospital_admin', 'quality_officer', 'admin', 'super_admin'];

export const canManageAttentionFlags = (role: unknown): boolean => ROLES.includes(role);

export const attentionFlagListKey = (flag: Loose): string | null => text(flag.flagId)?.trim() ?? null;

/** What is wrong with a trimmed reason. */
export function validateAttentionFlagReason(reason: string): string | null {
  if (!reason) return 'Enter a reason for the attention flag';
  const isTooLong = reason.length > ATTENTION_FLAG_REASON_LIMIT;
  return isTooLong ? `Reason must be ${ATTENTION_FLAG_REASON_LIMIT} characters or fewer` : null;
}
