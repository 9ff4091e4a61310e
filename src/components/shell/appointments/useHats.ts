import { useEffect, useEffectEvent } from 'react';

import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { hasStatus } from '@/core/api/errors';
import { syncQueue } from '@/core/api/syncQueue';
import { useLoad } from '@/core/data/useLoad';
import { useSyncQueue } from '@/core/data/useSyncQueue';
import { useAuthStore } from '@/core/session/authStore';
import { rolesAt, type PractitionerRole } from '@/core/session/practitioner';
import { userIdOf } from '@/core/session/sessionUser';
import { haptic } from '@/ui/haptic';

import { closeProNavDrawer, useDrawerStore } from '../navigation/drawerStore';
import { formatHatAppointmentSummary } from './hats';
import { useHatSwitch } from './useHatSwitch';

export type Hats = ReturnType<typeof useHats>;

/** The signed-in person's appointments, and the way from one to another. */
export function useHats(isMenuOpen: boolean) {
  const user = useAuthStore((session) => session.user);
  const { wear: change, busy } = useHatSwitch({
    ok: (hat) => {
      const { hatLabel, facilityLabel } = formatHatAppointmentSummary(hat);
      haptic.success();
      closeProNavDrawer();
      return `Switched to ${hatLabel}${facilityLabel && ` (${facilityLabel})`}`;
    },
    fail: 'Could not switch active role',
    // Whoever has closed the menu is at work on something else.
    isAwaited: () => useDrawerStore.getState().isOpen,
  });

  // Who has no appointments, as far as the account tells, is looked up only when the menu shows them, or a write waits for one.
  const isAwaited = useSyncQueue().elsewhere > 0;
  const isWanted = isMenuOpen || isAwaited || !!user?.practitionerId || !!user?.selectedPractitionerRoleId;
  const who = [userIdOf(user), user?.role, user?.facilityId, user?.selectedPractitionerRoleId].join(':');
  const {
    data: record,
    error,
    reload,
  } = useLoad(isWanted ? who : null, practitionerApi.me, { on: 'open', keep: true });
  const tryAgain = useEffectEvent(() => {
    if (error) void reload();
  });
  useEffect(() => {
    if (isMenuOpen) tryAgain();
  }, [isMenuOpen]);

  const facilityId = user?.facilityId;
  const hasNone = hasStatus(error, 404);
  useEffect(() => {
    if (hasNone) syncQueue.setRoles([]);
    else if (record) syncQueue.setRoles(rolesAt(facilityId, record));
  }, [record, hasNone, facilityId]);

  const wear = (hat: PractitionerRole) => {
    haptic.select();
    change(hat);
  };
  return { record, wear, isSwitching: busy };
}
