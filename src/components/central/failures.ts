import { ApiError } from '@/core/api/errors';

/** The deployment doesn't have the feature. */
export const isSwitchedOff = (failure: unknown): boolean =>
  failure instanceof ApiError && (failure.code === 'FEATURE_DISABLED' || failure.status === 503);

export const couldNotRefresh = (error: Error | null): string => `Could not refresh. ${error?.message ?? ''}`;
