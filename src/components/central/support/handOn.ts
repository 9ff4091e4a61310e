/** What the sheets that hand a ticket on have in common. */
import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { rowsOf, wordOf } from '@/core/rules/answers';

import { withAside, type SupportTicket } from './tickets';

export interface HandOnProps {
  ticket: SupportTicket;
  /** Given the ticket as the server now has it. */
  onAnswer: (answer: unknown) => void;
  refresh: () => void;
  onClose: () => void;
}

export async function loadRoutingOptions(ticketId: string, facilityId?: string) {
  const { facilities, facilityAdmins, doctors } = fieldsOf(await supportApi.getRoutingOptions(ticketId, facilityId));
  const person = ({ userId, name, role }: Loose) => ({
    value: wordOf(userId),
    label: withAside(wordOf(name), wordOf(role)),
  });
  return {
    /** Whose the recipients are. */
    facilityId: facilityId ?? '',
    facilities: rowsOf(facilities, (site) => ({
      value: wordOf(site.facilityId),
      label: withAside(wordOf(site.name), wordOf(site.city)),
    })),
    recipients: rowsOf(facilityAdmins, person),
    doctors: rowsOf(doctors, person),
  };
}
