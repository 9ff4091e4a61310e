import { useAuthStore } from '@/core/session/authStore';

import { AdminDispatchBoard } from './dispatch/AdminDispatchBoard';
import { AgentDeliveriesHome } from './rider/AgentDeliveriesHome';

/** One tab, two screens: the rider's own, and the desk that gives riders their jobs. */
export function DeliveriesScreen() {
  const role = useAuthStore(({ user }) => user?.role ?? '');
  return role === 'delivery_agent' ? <AgentDeliveriesHome /> : <AdminDispatchBoard role={role} />;
}
