export const DAY_MS = 86_400_000;

export const now = (): string => new Date().toISOString();

/** The UTC date so many days from now, "YYYY-MM-DD". */
export const utcDay = (plus = 0): string => new Date(Date.now() + plus * DAY_MS).toISOString().slice(0, 10);

/** The random part of a local id. */
export const base36 = (length: number): string =>
  Array.from({ length }, () => Math.floor(Math.random() * 36).toString(36)).join('');

/** 1, 0, or NULL for what wasn't said. */
export const bitOf = (value: unknown): number | null => (value == null ? null : Number(Boolean(value)));

/** The same record without the fields that are absent. */
export const withoutAbsent = <Fields extends object>(fields: Fields): Fields =>
  // Only optional fields can have been absent.
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields;

const SANDBOX = /^sbx__/;

const trimmed = (facilityId: unknown) => String(facilityId ?? '').trim();

export const isSandboxId = (facilityId: unknown): boolean => SANDBOX.test(trimmed(facilityId));

/** Only the credit book files by it, with a flag for the sandbox; all else keeps the id as it was passed. */
export const normalizeCounterFacilityId = (facilityId: unknown): string => trimmed(facilityId).replace(SANDBOX, '');
