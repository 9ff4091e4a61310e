/** What the sheets that hand a ticket on have in common. */
import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf, type Loose } from '@/core/base/readers';
import type { ReadResult } from '@/core/data/useReading';
import { rowsOf, wordOf } from '@/core/rules/answers';
import { LoadingList } from '@/ui/LoadingList';
import { Notice } from '@/ui/Notice';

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

/** Stands where the choices will be, or says why they aren't there. */
export function OptionsState({ of: { loading, error, refresh } }: { of: ReadResult<unknown> }) {
  if (loading) return <LoadingList count={1} />;
  return error && <Notice tone="danger" text={error.message} button={{ label: 'Try again', onPress: refresh }} />;
}
