import {
  canAddConsultAddendum,
  canClaimConsult,
  canEditDiagnosis,
  canPrescribe,
  canRecordVitals,
} from '@/components/queue/permissions';
import { useAuthStore } from '@/core/session/authStore';
import { fullNameOf, userIdOf } from '@/core/session/sessionUser';

const CLINICAL_CONTEXT_ROLES = [
  'doctor',
  'specialist',
  'nurse',
  'care_home_nurse',
  'midwife',
  'anaesthesia_provider',
  'theatre_nurse',
  'dialysis_nurse',
  'clinical_officer',
  'community_health_worker',
  'pharmacist',
  'pharmacy_admin',
  'hospital_admin',
  'clinic_admin',
  'care_home_admin',
  'super_admin',
];

export type Clinician = ReturnType<typeof useClinician>;

/** Who has the consultation open, and what it offers them. */
export function useClinician() {
  const user = useAuthStore((session) => session.user);
  const { role = '', permissions } = user ?? {};
  const isNurseView = role === 'nurse' || role === 'care_home_nurse';
  return {
    id: userIdOf(user) ?? '',
    name: user?.name || fullNameOf(user?.profile) || undefined,
    role,
    isNurseView,
    seesContext: CLINICAL_CONTEXT_ROLES.includes(role),
    canClaim: canClaimConsult(role),
    canDx: canEditDiagnosis(role, permissions),
    canRx: canPrescribe(role, permissions),
    /** The nurse's view has no order sheets, whatever her permissions. */
    canOrder: canPrescribe(role, permissions) && !isNurseView,
    canAddAddendum: canAddConsultAddendum(role, permissions),
    canRecordVitals: canRecordVitals(role, permissions),
  };
}
