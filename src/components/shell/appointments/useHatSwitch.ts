import type { PractitionerRole } from '@/core/session/practitioner';
import { useFront } from '@/ui/screens/useFront';
import { useAction } from '@/ui/sending/useAction';
import { toast } from '@/ui/toast';

import { moveTo } from '../navigation/moveTo';
import { switchHat } from './switchHat';

interface HatSwitchWords {
  ok: (hat: PractitionerRole) => string;
  fail: string;
  /** Where the person goes on. */
  to?: '/(tabs)' | '/(tabs)/profile';
  /** Whether the person still waits for it, if their screen's being in front doesn't tell. */
  isAwaited?: () => boolean;
}

/**
 * The buttons that lead from one appointment to another, one switch at a time. A switch starts every screen over, also
 * the one that asked: it is told all the same, but leads on only who was still waiting for it.
 */
export function useHatSwitch({ ok, fail, to = '/(tabs)', isAwaited }: HatSwitchWords) {
  const { run, busy } = useAction({ exclusive: true, thing: 'appointment' });
  const { isInFront } = useFront();
  const wear = (hat: PractitionerRole) => {
    const change = async () => {
      let isWaiting = false;
      await switchHat(hat, () => (isWaiting = (isAwaited ?? isInFront)()));
      toast.success(ok(hat));
      if (isWaiting) moveTo(to);
    };
    void run(hat.practitionerRoleId, change, { fail });
  };
  return { wear, busy };
}
