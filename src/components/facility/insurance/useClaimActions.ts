import { insuranceApi } from '@/core/api/endpoints/insurance';
import { fieldsOf } from '@/core/base/readers';
import { titleCase } from '@/core/rules/words';
import { haptic } from '@/ui/haptic';
import { useAction } from '@/ui/sending/useAction';

import { claimTitle } from './claims';

/** What moves a claim on, from its card and from its own screen. */
export function useClaimActions(refresh: () => unknown) {
  const { run, busy } = useAction();
  const submit = (id: string) => {
    haptic.light();
    return run(id, () => insuranceApi.submitClaim(id), {
      ok: 'Claim submitted to HMO',
      fail: 'Could not submit claim',
      about: claimTitle(id),
      refresh,
    });
  };
  const refreshStatus = (id: string) => {
    haptic.light();
    return run(id, () => insuranceApi.refreshClaimStatus(id), {
      ok: (answer) => `Status: ${titleCase(fieldsOf(answer).status) || 'Unknown'}`,
      fail: 'Could not refresh status',
      about: claimTitle(id),
      refresh,
    });
  };
  return { submit, refreshStatus, busy };
}
