import type { PractitionerRole } from '@/core/session/practitioner';
import { useAction } from '@/ui/useAction';

import { switchHat } from './switchHat';

/**
 * The buttons that lead from one appointment to another, one switch at a time. A switch starts every screen over, also
 * the one that asked: `arrive`, what is said and where the person goes on, happens all the same.
 */
export function useHatSwitch(fail: string, arrive: (hat: PractitionerRole) => void) {
  const { run, busy } = useAction({ exclusive: true });
  const wear = (hat: PractitionerRole) => {
    const change = async () => {
      await switchHat(hat);
      arrive(hat);
    };
    void run(hat.practitionerRoleId, change, { fail });
  };
  return { wear, busy };
}
