import { isRecord } from '@/core/base/readers';
import type { StaffRole } from '@/core/rules/roles';

/** The signed-in account. The record is kept whole, as the server sends it; these are the fields the app knows. */
export interface SessionUser {
  userId?: string;
  /** The account's id in older records. */
  id?: string;
  uid?: string;
  email?: string;
  name?: string;
  photoURL?: string;
  role?: StaffRole;
  permissions?: string[];
  facilityId?: string;
  facilityName?: string;
  facility?: string;
  facilityType?: string;
  staffTier?: string;
  adminLevel?: string;
  adminTier?: string;
  practitionerId?: string;
  selectedPractitionerRoleId?: string;
  selectedPractitionerRoleStatus?: string;
  profile?: { firstName?: string; lastName?: string; avatarUrl?: string; avatar?: string };
  isCtoPrincipal?: boolean;
  siteOnboardingOfficer?: boolean;
  practiceSignup?: unknown;
  practiceOnboardingState?: unknown;
  is_sandbox?: boolean;
  isSandbox?: boolean;
  canAccessSandbox?: boolean;
  sandboxFeatureDisabled?: boolean;
  sandboxLockedByAdmin?: boolean;
  sandbox_locked_by_admin?: boolean;
  sandboxAccessRequested?: boolean;
}

export const readSessionUser = (answer: unknown): SessionUser | undefined => (isUser(answer) ? answer : undefined);

const isUser = (answer: unknown): answer is SessionUser => isRecord(answer);

/** First and last name, as far as they are known. */
export const fullNameOf = (profile: SessionUser['profile'] | null): string =>
  [profile?.firstName, profile?.lastName].filter(Boolean).join(' ').trim();

export const userIdOf = (user: SessionUser | null | undefined): string | undefined =>
  user?.userId || user?.id || undefined;

/** Whose an entry is. By the name only where it says no more; one without either is nobody's. */
export function isBy(
  user: SessionUser | null,
  { authorId, authorName }: { authorId?: string; authorName?: string },
): boolean {
  if (authorId) return authorId === userIdOf(user);
  return !!authorName && [user?.name, fullNameOf(user?.profile)].includes(authorName);
}
