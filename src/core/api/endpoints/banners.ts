/*
 * Fetches the active banners for an audience; an empty platform becomes undefined.
 */
import { apiClient } from '@/core/api/client';

export const contentBannersApi = {
  active: (audience: string, platform?: string) =>
    apiClient.get('/content-banners/active', { audience, platform: platform || undefined }),
};
