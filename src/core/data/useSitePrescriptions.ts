/*
 * Polls one site's incoming prescriptions under a key of sign-in scope and site, so that neither
 * another account nor another site shares the reading.
 */
import { pharmacyQueueApi } from '@/core/api/endpoints/pharmacy';
import { readPrescriptions } from '@/core/rules/clinical/prescription';
import { scopeOf, useAuthStore } from '@/core/session/authStore';

import { usePoll, type PollOptions } from './usePoll';

/** A pharmacy's prescriptions. Its queue and its badge have one reading between them. */
export function useSitePrescriptions(
  siteId: string,
  { enabled = true, ...poll }: Omit<PollOptions, 'share' | 'pollKey'>,
) {
  const scope = useAuthStore(scopeOf);
  // Without a site id the reader gives an empty list and sends no request, even if it is run while
  // the poll is off.
  return usePoll(async () => (siteId ? readPrescriptions(await pharmacyQueueApi.incoming(siteId)) : []), {
    ...poll,
    share: 'prescriptions',
    pollKey: `${scope}:${siteId}`,
    enabled: enabled && Boolean(siteId),
  });
}
