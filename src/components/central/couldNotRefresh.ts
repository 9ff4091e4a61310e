/** Said above rows that are still held when a later read has failed. */
export const couldNotRefresh = (error: Error | null): string => `Could not refresh. ${error?.message ?? ''}`;
