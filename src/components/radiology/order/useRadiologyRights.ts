import { useAuthStore } from '@/core/session/authStore';

const ROLES = {
  examine: ['rad_technician', 'rad_admin', 'super_admin'],
  signOff: ['doctor', 'super_admin'],
  /** From the queue, where the server may still withhold it. */
  release: ['doctor'],
  assign: ['rad_admin', 'super_admin'],
  amend: ['rad_admin', 'doctor', 'super_admin'],
  order: ['doctor', 'rad_admin', 'super_admin'],
  administer: ['rad_admin', 'admin', 'super_admin'],
};

/** What the signed-in person may do in an imaging centre: `may('amend')`. */
export function useRadiologyRights() {
  const role = useAuthStore(({ user }) => user?.role ?? '');
  return (right: keyof typeof ROLES) => ROLES[right].includes(role);
}
