import { useRef } from 'react';

import { centralApi, type CentralTicketUpdate } from '@/core/api/endpoints/central';
import { fieldsOf, isRecord, type Loose } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { mergeTicketPages } from '@/core/rules/central/careDesk';
import { useAction } from '@/ui/sending/useAction';

import { useLatest } from '../useLatest';

export interface CentralTicket {
  id: string;
  ticketId: string;
  subject: string;
  requesterName: string;
  category: string;
  status: string;
  priority: string;
  createdAt?: number;
  assignedTo: string;
  assignedToName: string;
}

/** The care desk's tickets of one tab, page by page. */
export function useTickets(tab: string) {
  // A further page belongs to the first page that it follows, and to no later one.
  const firstPages = useRef(0);
  const list = useLoad(
    tab,
    () => {
      firstPages.current += 1;
      return loadPage(tab);
    },
    { fail: 'Could not load tickets' },
  );
  const onShow = useLatest({ tab, ...list });
  const { run, busy } = useAction();

  const loadMore = () => {
    const after = firstPages.current;
    return run('more', () => loadPage(tab, list.data?.nextCursor), {
      fail: 'Could not load more tickets',
      then: (page) =>
        firstPages.current === after &&
        list.update((held) => ({ tickets: mergeTicketPages(held.tickets, page.tickets), nextCursor: page.nextCursor })),
    });
  };

  /** Sends a change, and shows what the server made of it without waiting for the list. */
  const change = async ({ ticketId }: CentralTicket, body: CentralTicketUpdate) => {
    const answer = await centralApi.updateTicket(ticketId, body);
    const { tab: shownTab, update } = onShow();
    const leavesTab = !!body.status && shownTab !== 'all' && shownTab !== body.status;
    const changed = (ticket: CentralTicket, place: number) => {
      if (ticket.ticketId !== ticketId) return ticket;
      return leavesTab ? [] : readTicket({ ...ticket, ...fieldsOf(answer) }, place);
    };
    if (isRecord(answer)) update((held) => ({ ...held, tickets: held.tickets.flatMap(changed) }));
  };

  /**
   * Of whichever tab is on show by then: the ticket may have moved there. No button waits for it: what the server made of a
   * change is on show before.
   */
  const refresh = () => void onShow().refresh();
  return { list, loadMore, isLoadingMore: busy(), change, refresh };
}

async function loadPage(status: string, cursor?: string | null) {
  const { items, nextCursor } = await centralApi.tickets({ status, limit: 25, cursor });
  return { tickets: rowsOf(items, readTicket), nextCursor };
}

const readTicket = (ticket: Loose, place: number): CentralTicket => ({
  id: wordOf(ticket.ticketId, place),
  ticketId: wordOf(ticket.ticketId),
  subject: wordOf(ticket.subject, 'Ticket'),
  requesterName: wordOf(ticket.requesterName, 'Patient'),
  category: wordOf(ticket.category),
  status: wordOf(ticket.status),
  priority: wordOf(ticket.priority),
  createdAt: timeOf(ticket.createdAt),
  assignedTo: wordOf(ticket.assignedTo),
  assignedToName: wordOf(ticket.assignedToName),
});
