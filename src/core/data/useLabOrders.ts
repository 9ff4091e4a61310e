import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { readLabOrders } from '@/core/rules/lab/labOrder';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { usePoll, type PollOptions } from './usePoll';

/** A laboratory's orders. Its tab, its console and its badges have one reading between them. */
export function useLabOrders(labId: string, { enabled = true, ...poll }: Omit<PollOptions, 'share' | 'pollKey'>) {
  const scope = useAuthStore(scopeOf);
  return usePoll(async () => (labId ? readLabOrders(await laboratoryApi.getOrders(labId)) : []), {
    ...poll,
    share: 'labOrders',
    pollKey: `${scope}:${labId}`,
    enabled: enabled && Boolean(labId),
  });
}
