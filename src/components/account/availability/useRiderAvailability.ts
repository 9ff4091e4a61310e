import { create } from 'zustand';

import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { authStore, scopeOf } from '@/core/session/authStore';
import { useAction } from '@/ui/sending/useAction';

/** One for all screens. The server doesn't tell: only what was last sent from here is known. */
const useKnown = create((): { isOnline?: boolean } => ({ isOnline: undefined }));

authStore.subscribe((now, before) => {
  if (scopeOf(now) !== scopeOf(before)) useKnown.setState({ isOnline: undefined });
});

/** Whether dispatch may give the rider more runs, as far as it is known, and the switch for it. */
export function useRiderAvailability() {
  const { isOnline } = useKnown();
  const { run, busy } = useAction({ exclusive: true, thing: 'rider availability' });

  const change = async (isOn: boolean) => {
    const scope = scopeOf(authStore.getState());
    const keep = (known?: boolean) => {
      if (scopeOf(authStore.getState()) === scope) useKnown.setState({ isOnline: known });
    };
    try {
      await deliveryApi.setAvailability(isOn);
      keep(isOn);
    } catch (failure) {
      // It may have arrived.
      if (isAmbiguousApiFailure(failure)) keep(undefined);
      throw failure;
    }
  };
  const toggleOnline = (isOn: boolean) =>
    void run('switch', () => change(isOn), {
      ok: isOn ? 'You are online — new jobs can be assigned to you' : 'You are offline',
      fail: 'Could not change your availability',
    });
  return { isOnline, toggleOnline, saving: busy() };
}
