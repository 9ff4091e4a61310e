import { useAuthStore } from '@/core/session/authStore';

export type LabRole = ReturnType<typeof useLabRole>;

/** Who works the bench and who the desk; the administrator does both. */
export function useLabRole() {
  const role = useAuthStore(({ user }) => user?.role);
  const isAdmin = role === 'lab_admin';
  const isFrontDesk = role === 'receptionist';
  return { isAdmin, isFrontDesk, isBench: isAdmin || role === 'lab_technician', isDeskOrAdmin: isAdmin || isFrontDesk };
}
