import { practitionerApi } from '@/core/api/endpoints/practitioners';
import { syncQueue } from '@/core/api/syncQueue';
import { renewSession, useAuthStore } from '@/core/session/authStore';
import { useCareMode } from '@/core/session/careMode';
import { PLATFORM_FACILITY, type PractitionerRole } from '@/core/session/practitioner';
import { userIdOf, type SessionUser } from '@/core/session/sessionUser';
import { briefly } from '@/ui/sending/briefly';

/** How long a switch waits for what it would rather have than needs. */
const PATIENCE_MS = 2_000;

/**
 * Goes on as the same person under another appointment. Whatever is shown for one facility starts over meanwhile, also
 * the screen that asked: what follows the switch belongs behind this call, not into an effect or a block of the screen.
 * `onAnswer` is told just before that.
 */
export async function switchHat(appointment: PractitionerRole, onAnswer?: () => void): Promise<void> {
  const asker = userIdOf(useAuthStore.getState().user);
  // What was charted under the former appointment may be refused to the new one.
  await briefly(() => syncQueue.sendNow(), PATIENCE_MS);
  const { tokens } = await practitionerApi.selectRole(appointment.practitionerRoleId);
  onAnswer?.();
  const { user } = useAuthStore.getState();
  await renewSession(asker, tokens, user && userUnderHat(user, appointment));

  const careModes = useCareMode.getState();
  careModes.reset();
  // They decide on which tab the person lands.
  await briefly(() => careModes.fetch({ force: true }), PATIENCE_MS);
}

/** The session's user as the appointment makes them. */
export function userUnderHat(user: SessionUser, appointment: PractitionerRole): SessionUser {
  const { facilityId, facilityCategory } = appointment;
  const isPlatform = facilityId === PLATFORM_FACILITY;
  return {
    ...user,
    role: appointment.role || undefined,
    facilityId: isPlatform ? undefined : facilityId,
    facilityName: appointment.facilityName,
    // The facility's second name: it would go on naming the former one.
    facility: undefined,
    facilityType: facilityCategory ?? user.facilityType,
    staffTier: isPlatform ? 'platform' : 'facility',
    permissions: appointment.privileges,
    practitionerId: appointment.practitionerId,
    selectedPractitionerRoleId: appointment.practitionerRoleId,
    selectedPractitionerRoleStatus: appointment.status,
  };
}
