import { syncQueue } from '@/core/api/syncQueue';

import { useAnnounced } from './useAnnounced';

/** The writes that wait on this device to be sent. */
export const useSyncQueue = () => useAnnounced(syncQueue);
