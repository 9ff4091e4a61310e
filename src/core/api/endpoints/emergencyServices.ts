import { apiClient } from '@/core/api/client';

/** For anyone, signed in or not. */
export const emergencyServicesApi = {
  nearby: (lat?: number | null, lng?: number | null, state?: string) =>
    apiClient.get(
      '/ai-intake/emergency-services',
      { ...(lat != null && lng != null && { lat, lng }), ...(state && { state }) },
      { auth: false },
    ),
};
