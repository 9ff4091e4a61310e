import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';

import { readDeliveries } from '../delivery';

/** The jobs of the rider who is signed in. */
export const useAssigned = () =>
  usePoll(async () => readDeliveries(await deliveryApi.assigned()), { interval: POLL_INTERVALS.queue });
