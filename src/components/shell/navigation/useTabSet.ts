import { adminApi } from '@/core/api/endpoints/platformAdmin';
import { fieldsOf, text } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import {
  centralRouteRole,
  isCentralPrescriptionReviewer,
  QUENMARA_CENTRAL_SITE_ID,
} from '@/core/rules/central/centralHub';
import { type TabContext, type TabKey, tabsFor } from '@/core/rules/roles';
import { useAuthStore } from '@/core/session/authStore';
import { effectiveModes, useCareMode } from '@/core/session/careMode';
import type { SessionUser } from '@/core/session/sessionUser';

import { usePracticeAccess } from '../access/usePracticeAccess';
import { SITE_ADMIN_ROLES } from '../facility-choice/financeCaps';

/** The tabs of who is signed in, as their role, facility, modes of work and own practice make them. */
export function useTabSet(): TabKey[] {
  const user = useAuthStore((session) => session.user);
  const capabilities = useCareMode((modes) => modes.capabilities);
  const { active: hasPractice } = usePracticeAccess();
  const modules = useFacilityModules(user);

  const context = { ...modules, hasPractice, facilityType: user?.facilityType || modules?.facilityType };
  const tabs = tabsFor(centralRouteRole(user), effectiveModes(capabilities), context);
  return hasNoCounter(user) ? tabs.filter((tab) => tab !== 'inventory' && tab !== 'walkins') : tabs;
}

/** A reviewer has neither a stock nor a counter, and the platform's own site has none for its other pharmacists. */
const hasNoCounter = (user: SessionUser | null): boolean =>
  isCentralPrescriptionReviewer(user) || (user?.role === 'pharmacist' && user.facilityId === QUENMARA_CENTRAL_SITE_ID);

const ADMINISTRATORS = [...SITE_ADMIN_ROLES, 'admin', 'super_admin'];

/** What an administrator's facility has switched on; nothing known asks for nothing. */
function useFacilityModules(user: SessionUser | null): TabContext | undefined {
  const facilityId = user?.role && ADMINISTRATORS.includes(user.role) ? user.facilityId : undefined;
  const { data } = useLoad(facilityId || null, async () => readModules(await adminApi.facility(facilityId ?? '')), {
    on: 'open',
  });
  return data;
}

function readModules(facility: unknown): TabContext {
  const { type, facilityType, enabledModules } = fieldsOf(facility);
  const modules = Array.isArray(enabledModules) ? enabledModules : [];
  return {
    facilityType: text(type, facilityType),
    enabledModules: modules,
    enabledFeatures: modules.includes('independent_practice') ? ['independent_practice_enabled'] : [],
  };
}
