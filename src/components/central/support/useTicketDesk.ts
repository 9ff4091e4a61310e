import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf } from '@/core/base/readers';
import { useAction } from '@/ui/useAction';

import { readSupportTicket, type SupportTicket } from './tickets';

export type TicketDesk = ReturnType<typeof useTicketDesk>;

/** The ticket being worked on, and what was typed for each: a reply begun for one person never goes to another. */
export function useTicketDesk(tickets: SupportTicket[] | undefined, isWide: boolean, refreshQueue: () => unknown) {
  const [ticket, setTicket] = useState<SupportTicket>();
  const [isOpen, setOpen] = useState(false);
  const [drafts, setDrafts] = useState<Record<string, string>>({});
  const { run, busy } = useAction();
  if (isWide && !ticket && tickets?.[0]) setTicket(tickets[0]);

  /** Takes the server's newest word on a ticket, while that one is still on show. */
  const take = (id: string, answer: unknown) => {
    const newest = readSupportTicket(fieldsOf(answer));
    setTicket((shown) => (shown?.id === id && newest.id === id ? newest : shown));
  };
  const fetchDetail = (id: string) =>
    run(`detail ${id}`, () => supportApi.getTicketById(id), { then: (answer) => take(id, answer) });
  const setDraft = (id: string, draft: string) => setDrafts((now) => ({ ...now, [id]: draft }));

  const choose = (chosen: SupportTicket) => {
    setTicket(chosen);
    setOpen(!isWide);
    void fetchDetail(chosen.id);
  };
  const reply = (id: string, sync: { syncWhatsApp: boolean; syncEmail: boolean }) => {
    const draft = drafts[id] ?? '';
    return run(`reply ${id}`, () => supportApi.replyToTicket(id, draft.trim(), sync), {
      ok: 'Reply delivered and synced.',
      // What was typed since is not what was sent.
      then: () => setDrafts((now) => (now[id] === draft ? { ...now, [id]: '' } : now)),
      refresh: () => Promise.all([fetchDetail(id), refreshQueue()]),
    });
  };
  const mark = (id: string, status: 'in_progress' | 'resolved') =>
    run(`status ${id}`, () => supportApi.updateTicket(id, { status }), {
      ok: status === 'resolved' ? 'Ticket marked resolved.' : 'Ticket marked in progress.',
      then: (answer) => take(id, answer),
      refresh: () => void refreshQueue(),
    });

  return {
    ticket,
    isOpen,
    draft: drafts[ticket?.id ?? ''] ?? '',
    isBusy: (what: 'detail' | 'reply' | 'status') => busy(`${what} ${ticket?.id}`),
    choose,
    close: () => setOpen(false),
    setDraft,
    reply,
    mark,
    take,
    refreshQueue,
  };
}
