import type { SessionUser } from '@/core/session/sessionUser';

export interface Situation {
  /** The first segment of the route on show. */
  place: string | undefined;
  /** Its second, within a group. */
  page?: string;
  isSignedIn: boolean;
  user: SessionUser | null;
  /** Whether this device is registered as a care station. */
  isStation: boolean;
  /** Whether a patient has the device to themselves. */
  isKiosk?: boolean;
}

/** "work": where the person meant to go before signing in, else their first tab. */
export type Destination = '/(auth)/login' | '/care-station' | '/landing' | '/staff-identity' | 'work';

interface Rule {
  holds: (situation: Situation) => boolean;
  to: Destination;
  /** Where whom the rule concerns may stay. */
  except?: string[];
}

/** Where nobody has to be signed in. */
const ENTRANCES = ['(auth)', 'landing', 'onboarding-info'];

/** The first rule that holds decides. */
const RULES: Rule[] = [
  // Patients have an app of their own.
  { holds: ({ isSignedIn, user }) => isSignedIn && user?.role === 'patient', to: '/(auth)/login' },
  {
    holds: ({ isSignedIn, isStation }) => !isSignedIn && isStation,
    to: '/care-station',
    except: ['care-station', '(auth)'],
  },
  { holds: ({ isSignedIn }) => !isSignedIn, to: '/landing', except: [...ENTRANCES, 'continue', 'join'] },
  { holds: ({ isKiosk = false }) => isKiosk, to: '/care-station', except: ['care-station'] },
  { holds: ({ user }) => hasLostAppointment(user), to: '/staff-identity', except: ['staff-identity'] },
  // Staff may help a patient with an appeal.
  { holds: ({ place = '', page }) => ENTRANCES.includes(place) && page !== 'suspension-appeal', to: 'work' },
];

/** Where somebody has to go who can't stay where they are. */
export function guardRoute(situation: Situation): Destination | undefined {
  const { to, except } = RULES.find(({ holds }) => holds(situation)) ?? {};
  return except?.includes(situation.place ?? '') ? undefined : to;
}

/** The appointment that the person works under was suspended or has ended. */
export const hasLostAppointment = (user: SessionUser | null): boolean =>
  Boolean(
    user?.practitionerId && user.selectedPractitionerRoleStatus && user.selectedPractitionerRoleStatus !== 'active',
  );
