/** A practitioner's appointments are their hats: how each is called, which one is on, and which others there are. */
import { present, text } from '@/core/base/readers';
import { QUENMARA_CENTRAL_SITE_ID } from '@/core/rules/central/centralHub';
import { dots, titleCase } from '@/core/rules/words';
import { PLATFORM_FACILITY, type PractitionerIdentity, type PractitionerRole } from '@/core/session/practitioner';
import type { SessionUser } from '@/core/session/sessionUser';

interface RoleFacts {
  facilityId?: string;
  facilityCategory?: string;
  title?: string;
}

export function formatHatRoleLabel(role: string | undefined, { facilityId, facilityCategory, title }: RoleFacts = {}) {
  const isPlatformAdmin = (role === 'admin' || role === 'super_admin') && facilityId === PLATFORM_FACILITY;
  const isCentral = facilityId === QUENMARA_CENTRAL_SITE_ID || facilityCategory === 'quenmara_central';
  if (role === 'cmo' || (isPlatformAdmin && /chief medical officer/i.test(title ?? ''))) return 'Chief Medical Officer';
  if (isPlatformAdmin) return 'Platform Admin';
  if (role === 'doctor' && isCentral) return 'Central Doctor';
  return titleCase(text(role)) || 'Staff';
}

interface FacilityFacts {
  facilityName?: string;
  facility?: string;
  facilityId?: string;
  shellRole?: string;
  staffTier?: string;
  role?: string;
  hasPractice?: boolean;
}

const SITES: Record<string, string> = {
  [PLATFORM_FACILITY]: 'Quenmara Platform',
  [QUENMARA_CENTRAL_SITE_ID]: 'Quenmara Central',
};
const PLATFORM_ROLES = ['cmo', 'platform_pharmacist', 'super_admin', 'admin'];

/** Where a hat is worn; empty when nothing tells. */
export function formatHatFacilityLabel(facts: FacilityFacts): string {
  const { facilityName, facility, facilityId, shellRole = '', staffTier, role = '', hasPractice } = facts;
  const named = text(facilityName, facility, facilityId && SITES[facilityId], facilityId);
  if (named) return named.trim();
  if (['central_admin', 'central_care_desk'].includes(shellRole)) return 'Quenmara Central';
  if (staffTier === 'platform' || PLATFORM_ROLES.includes(role)) return 'Quenmara Platform';
  return hasPractice ? 'Independent Practice' : '';
}

export interface HatAppointmentSummary {
  hatLabel: string;
  facilityLabel: string;
  fullLabel: string;
}

export function formatHatAppointmentSummary(appointment: PractitionerRole): HatAppointmentSummary {
  const { role, facilityName, facilityId } = appointment;
  const hatLabel = formatHatRoleLabel(role, appointment);
  const facilityLabel = formatHatFacilityLabel({ facilityName, facilityId, role });
  return { hatLabel, facilityLabel, fullLabel: dots(hatLabel, facilityLabel) };
}

export interface HatSwitcherState {
  activeHatLabel: string;
  activeFacilityLabel: string;
  activeRoles: PractitionerRole[];
  currentAppointment?: PractitionerRole;
  alternateRoles: PractitionerRole[];
}

interface Wearer {
  user: SessionUser | null;
  /** The role by which the app is laid out for the user. */
  shellRole?: string;
  hasPractice?: boolean;
  practitionerData?: PractitionerIdentity;
}

export const isWorn = (hat: PractitionerRole, user: SessionUser | null, record?: PractitionerIdentity): boolean =>
  hat.practitionerRoleId === record?.selectedPractitionerRoleId ||
  (hat.role === user?.role && hat.facilityId === (user.facilityId || PLATFORM_FACILITY));

export function resolveHatSwitcherState(wearer: Wearer): HatSwitcherState {
  const { shellRole, hasPractice, practitionerData } = wearer;
  const user = wearer.user ?? {};
  const site = user.facilityId || PLATFORM_FACILITY;
  const activeRoles = practitionerData?.roles.filter(({ status }) => status === 'active') ?? [];
  const selectedId = user.selectedPractitionerRoleId ?? practitionerData?.selectedPractitionerRoleId;

  const isUsersRole = ({ role }: PractitionerRole) => role === user.role;
  const isPlatformHead = ({ role, facilityId }: PractitionerRole) =>
    user.role === 'cmo' && facilityId === PLATFORM_FACILITY && ['cmo', 'admin', 'super_admin'].includes(role);
  const current =
    activeRoles.find(({ practitionerRoleId }) => practitionerRoleId === selectedId) ??
    activeRoles.find((hat) => isUsersRole(hat) && hat.facilityId === site) ??
    activeRoles.find(isPlatformHead) ??
    activeRoles.find(isUsersRole);

  return {
    activeRoles,
    currentAppointment: current,
    alternateRoles: activeRoles.filter((hat) =>
      current ? hat.practitionerRoleId !== current.practitionerRoleId : !isUsersRole(hat) || hat.facilityId !== site,
    ),
    activeHatLabel: formatHatRoleLabel(current?.role ?? user.role, {
      facilityId: current ? current.facilityId : user.facilityId,
      facilityCategory: current?.facilityCategory,
      title: current?.title,
    }),
    activeFacilityLabel: formatHatFacilityLabel({
      facilityName: present(current?.facilityName, user.facilityName),
      facility: user.facility,
      facilityId: present(current?.facilityId, user.facilityId),
      shellRole,
      staffTier: user.staffTier,
      role: current?.role ?? user.role,
      hasPractice,
    }),
  };
}
