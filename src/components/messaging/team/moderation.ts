/** A request leaves its facility, and enters the other, only once an administrator on that side has approved it. */
import { labelOf } from '@/core/rules/words';
import type { SessionUser } from '@/core/session/sessionUser';
import type { StatusTone } from '@/ui/theme';

import type { StaffConversation } from './conversation';

type Viewer = Pick<SessionUser, 'role' | 'facilityId' | 'adminTier' | 'adminLevel'> | null | undefined;
type Request = Pick<StaffConversation, 'isRequest' | 'moderationStatus' | 'senderFacilityId' | 'targetFacilityId'>;
export type Gate = 'outbound' | 'inbound';

const MODERATORS = [
  'admin',
  'super_admin',
  'medical_director',
  'hospital_admin',
  'clinic_admin',
  'pharmacy_admin',
  'lab_admin',
  'rad_admin',
  'care_home_admin',
  'platform_pharmacist',
  'clinical_lead',
  'cmo',
];

/** Whether the list counts the request as waiting for this person. */
export function awaitsReview(request: Request, user: Viewer): boolean {
  if (!moderates(user, MODERATORS)) return false;
  const gate = gateOf(request);
  return gate === 'outbound' ? request.senderFacilityId === user?.facilityId : !!gate && receives(request, user);
}

/** The gate that this person may open. More may do so than the list calls on. */
export function reviewGate(request: Request, user: Viewer): Gate | undefined {
  if (!moderates(user, [...MODERATORS, 'laboratory_admin', 'radiology_admin'])) return undefined;
  const gate = gateOf(request);
  const sends = request.senderFacilityId === user?.facilityId || user?.adminLevel === 'platform';
  return (gate === 'outbound' ? sends : receives(request, user)) ? gate : undefined;
}

const GATES: Record<string, Gate> = {
  pending_sender_admin_review: 'outbound',
  pending_recipient_admin_review: 'inbound',
};

const gateOf = ({ isRequest, moderationStatus }: Request) =>
  isRequest ? labelOf(GATES, moderationStatus, undefined) : undefined;

const receives = ({ targetFacilityId }: Request, user: Viewer) =>
  !user?.facilityId || targetFacilityId === user.facilityId || user.adminLevel === 'platform';

const moderates = (user: Viewer, roles: string[]): boolean =>
  !!user?.role &&
  (roles.includes(user.role) || user.adminTier === 'site' || ['platform', 'facility'].includes(user.adminLevel ?? ''));

interface Review {
  tone: StatusTone;
  label: string;
  /** Where there is room for it. */
  longLabel?: string;
  /** Why nobody can write. */
  barred?: string;
}

const REVIEWS: Record<string, Review> = {
  pending_sender_admin_review: {
    tone: 'warning',
    label: 'Outbound Review',
    longLabel: 'Pending Outbound Review',
    barred: '⏳ Outbound review pending. Messaging will unlock once approved.',
  },
  pending_recipient_admin_review: {
    tone: 'info',
    label: 'Inbound Review',
    longLabel: 'Pending Inbound Review',
    barred: '📥 Inbound review pending. Receiving facility must approve before messaging.',
  },
  approved: { tone: 'success', label: 'Approved' },
  assigned: { tone: 'info', label: 'Assigned' },
  rejected: { tone: 'danger', label: 'Declined', barred: '⛔ This request was declined. Messaging is disabled.' },
};

export const reviewOf = ({ moderationStatus }: Request): Review =>
  labelOf<Review, Review>(REVIEWS, moderationStatus, { tone: 'neutral', label: moderationStatus ?? 'Pending' });
