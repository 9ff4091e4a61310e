import { apiClient } from '@/core/api/client';
import { path, type Id } from '@/core/api/path';

export interface OpeningHoursBody {
  timeZone: string;
  is24x7: boolean;
  /** Periods by day of the week, "monday" to "sunday"; left out when open around the clock. */
  weekly?: Record<string, { start: string; end: string }[]>;
  closures: { date: string; reason: string | null }[];
}

export const facilityHoursApi = {
  get: (facilityId: Id) => apiClient.get(path`/facility-hours/${facilityId}`),
  put: (facilityId: Id, hours: OpeningHoursBody) => apiClient.put(path`/facility-hours/${facilityId}`, hours),
  platformGet: () => apiClient.get('/facility-hours/platform'),
  platformPut: (hours: OpeningHoursBody) => apiClient.put('/facility-hours/platform', hours),
  setCoverMode: (facilityId: Id, coverMode: string) =>
    apiClient.put(path`/facility-hours/${facilityId}/cover-mode`, { coverMode }),
};
