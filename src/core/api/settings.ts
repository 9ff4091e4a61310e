/** Where the platform lives when a build names no address of its own; a deployment sets `EXPO_PUBLIC_API_URL`. */
export const DEFAULT_API_URL = 'https://quenmara.example/api/v1';

export const getApiUrl = (): string => process.env.EXPO_PUBLIC_API_URL || DEFAULT_API_URL;

/** The address of the platform's web dashboard: the API's, without its version. */
export const getWebOrigin = (): string =>
  getApiUrl()
    .replace(/\/+$/, '')
    .replace(/\/api\/v1$/, '')
    .replace(/\/+$/, '');

/** Where the platform's apps are hosted besides its own address. A link that is passed on never leads there. */
export const getAppHostingDomain = (): string => process.env.EXPO_PUBLIC_APP_HOSTING_DOMAIN || 'hosted-apps.example';

export const POLL_INTERVALS = {
  queue: 15_000,
  chat: 5_000,
  ddx: 10_000,
  notifications: 60_000,
  slaBoard: 20_000,
  walkIns: 20_000,
  rpmAlerts: 30_000,
} as const;
