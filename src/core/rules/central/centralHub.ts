import { listOf } from '@/core/base/readers';

/** The platform's own site, whose staff work the central queue and care desk. */
export const QUENMARA_CENTRAL_SITE_ID = 'quenmara-central';

export const CENTRAL_SHELL_KEYS = ['central_admin', 'central_care_desk'] as const;
export type CentralShell = (typeof CENTRAL_SHELL_KEYS)[number];

interface StaffAccount {
  role?: unknown;
  facilityId?: unknown;
  adminLevel?: unknown;
  staffTier?: unknown;
  permissions?: unknown;
}

export const isCentralSiteId = (facilityId: unknown): boolean =>
  facilityId === QUENMARA_CENTRAL_SITE_ID || facilityId === 'central';

/** The central site's administrators and customer service have an app of their own; its other staff don't. */
export function centralShellFor(user: StaffAccount | null | undefined): CentralShell | null {
  if (!user || !isCentralSiteId(user.facilityId)) return null;
  if (user.role === 'customer_service') return 'central_care_desk';
  const isPlatformTier = user.adminLevel === 'platform' || user.staffTier === 'platform';
  return user.role === 'admin' && !isPlatformTier ? 'central_admin' : null;
}

/** The role by which the app is laid out for this person. */
export const centralRouteRole = (user: StaffAccount | null | undefined): string | undefined =>
  centralShellFor(user) ?? (typeof user?.role === 'string' ? user.role : undefined);

/** Reviews prescriptions for the whole platform, and never dispenses. */
export const isCentralPrescriptionReviewer = (user: StaffAccount | null | undefined): boolean =>
  user?.role === 'platform_pharmacist' ||
  (user?.role === 'pharmacist' && listOf(user.permissions).includes('pharmacy.platform_review'));
