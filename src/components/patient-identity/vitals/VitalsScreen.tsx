import { useAuthStore } from '@/core/session/authStore';

import { CareHomeVitals } from './CareHomeVitals';
import { FacilityVitals } from './FacilityVitals';

const CARE_HOME_VITALS_ROLES = ['caregiver', 'care_home_nurse', 'care_home_admin'];

/** Where a nurse or a carer starts to record vital signs. */
export function VitalsScreen() {
  const isCarer = useAuthStore(({ user }) => CARE_HOME_VITALS_ROLES.includes(user?.role ?? ''));
  return isCarer ? <CareHomeVitals /> : <FacilityVitals />;
}
