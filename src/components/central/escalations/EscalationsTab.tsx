import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';

import { escalationViewFor } from './escalations';
import { FacilityEscalationWorklist } from './FacilityEscalationWorklist';
import { SupportEscalationSummary } from './SupportEscalationSummary';

export function EscalationsTab() {
  const role = useAuthStore(({ user }) => user?.role);
  const facilityId = useFacilityId();
  if (escalationViewFor(role, facilityId) === 'support_summary') return <SupportEscalationSummary />;
  return <FacilityEscalationWorklist key={facilityId} facilityId={facilityId} />;
}
