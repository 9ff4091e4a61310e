import { storedRecord, storedText } from '@/core/base/stored';
import { deviceStorage } from '@/platform/storage';
import { readSessionUser } from './sessionUser';

const accessToken = storedText('quenmara.accessToken', { secure: true });
const refreshToken = storedText('quenmara.refreshToken', { secure: true });

/** None of these fails its caller. A token that is missing from a new pair is removed. */
export const tokenStorage = {
  getAccessToken: accessToken.get,
  getRefreshToken: refreshToken.get,
  setTokens: async (access?: string | null, refresh?: string | null): Promise<void> => {
    await Promise.all([accessToken.set(access), refreshToken.set(refresh)]);
  },
  clear: async (): Promise<void> => {
    await Promise.all([accessToken.remove(), refreshToken.remove()]);
  },
};

const PROFILE_KEY = 'quenmara.profile';
const profile = storedRecord(PROFILE_KEY, readSessionUser);

export const profileStorage = {
  get: profile.get,
  set: profile.set,
  clear: profile.remove,
  onRemovedElsewhere: (tell: () => void) => deviceStorage.onRemovedElsewhere(PROFILE_KEY, tell),
};

const theme = storedText('quenmara.themePreference');

export const preferenceStorage = { getThemePreference: theme.get, setThemePreference: theme.set };

const preferredLab = (scope?: string) =>
  storedRecord<unknown>(`quenmara.preferredLab${scope ? `_${scope}` : ''}`, (lab) => lab);

/** The laboratory last preferred in a scope; a scope without one falls back to the latest choice anywhere. */
export const labPreferenceStorage = {
  getPreferredLab: async (scope?: string): Promise<unknown> =>
    (await preferredLab(scope).get()) ?? (await preferredLab().get()),
  setPreferredLab: async (lab: unknown, scope?: string): Promise<void> => {
    await preferredLab(scope).set(lab);
    if (scope) await preferredLab().set(lab);
  },
};
