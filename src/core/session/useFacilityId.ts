import { useAuthStore } from './authStore';

/** Where the signed-in person works; "" for who works for no single facility. */
export const useFacilityId = (): string => useAuthStore(({ user }) => user?.facilityId ?? '');
