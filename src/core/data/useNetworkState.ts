import { netStatus } from '@/core/api/netStatus';

import { useAnnounced } from './useAnnounced';

/** Whether the server can be reached. */
export const useNetworkState = () => useAnnounced(netStatus);
