import { useState } from 'react';

import { supportApi } from '@/core/api/endpoints/support';
import { fieldsOf } from '@/core/base/readers';
import { type LoadResult, useLoad } from '@/core/data/useLoad';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { stepOn } from '@/ui/sending/step';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useDraft } from '@/ui/sending/useDraft';

import { useLatest } from '../useLatest';
import { readSupportTicket, type SupportTicket } from './tickets';

export type TicketDesk = ReturnType<typeof useTicketDesk>;

/** The ticket being worked on, and what was typed for each: a reply begun for one person never goes to another. */
export function useTicketDesk(queue: LoadResult<SupportTicket[]>, isWide: boolean, refreshQueue: () => unknown) {
  const tickets = queue.data;
  // Every press reads the ticket anew. The one that a wide window begins with needs no press, and isn't read.
  const [selection, setSelection] = useState<{ copy: SupportTicket; presses: number }>();
  const [isOpen, setOpen] = useState(false);
  const { run, busy } = useAction();
  if (isWide && !selection && tickets?.[0]) setSelection({ copy: tickets[0], presses: 0 });

  const { copy, presses = 0 } = selection ?? {};
  const id = copy?.id ?? '';
  const detail = useLoad(`${id} ${presses}`, async () => ticketIn(await supportApi.getTicketById(id), id), {
    on: presses ? 'open' : 'reload',
  });

  // Until the ticket itself has come, the queue's copy is on show.
  const source = detail.data ? detail : queue;

  /** What a write has made known is on show at once: neither the ticket nor the queue may be readable just now. */
  const show = (change: (held: SupportTicket) => SupportTicket) => {
    detail.update((held) => held && change(held));
    queue.update((held) => held.map((one) => (one.id === id ? change(one) : one)));
  };
  const take = (answer: unknown) => show((held) => ticketIn(answer, id) ?? held);

  const choose = (chosen: SupportTicket) => {
    setSelection({ copy: chosen, presses: presses + 1 });
    setOpen(!isWide);
  };

  const onShow = useLatest(id);
  const told = { about: copy?.subject, isCurrent: () => onShow() === id };
  // Nobody waits for it: what the write answered is on show already.
  const refresh = () => void Promise.all([detail.refresh(), refreshQueue()]);
  const me = useAuthStore(({ user }) => userIdOf(user)) ?? '';
  // What the requester or another agent writes is no reply of one's own, whatever its words.
  const own = detail.data?.messages.map(({ content, senderId }) => senderId === me && content);
  const [draft, setDraft, sendDraft] = useDraft(`support reply ${id}`, '', (text) => timesIn(own, text));
  const deliver = async (content: string, sync: { syncWhatsApp: boolean; syncEmail: boolean }) => {
    const answer = await supportApi.replyToTicket(id, content, sync);
    const sent = { heading: 'You · just now', content, senderId: me, isRequesters: false };
    show((held) => ticketIn(answer, id) ?? { ...held, messages: [...held.messages, sent] });
  };
  const reply = (sync: { syncWhatsApp: boolean; syncEmail: boolean }) =>
    run(`reply ${id}`, () => sendDraft(() => deliver(draft.trim(), sync)), {
      ...told,
      ok: 'Reply delivered and synced.',
      refresh,
    });

  const ticket = detail.data ?? tickets?.find((listed) => listed.id === id) ?? copy;
  const mark = (status: 'in_progress' | 'resolved') =>
    run(`status ${id}`, () => supportApi.updateTicket(id, { status }), {
      ...told,
      step: ticket && status === 'resolved' ? stepOn(ticket, standingOf, () => readAgain(id)) : undefined,
      ok: status === 'resolved' ? 'Ticket marked resolved.' : 'Ticket marked in progress.',
      then: take,
      refresh,
    });

  return {
    ticket,
    isOld: source.stale || detail.error !== null,
    readAt: source.updatedAt,
    /** Why the ticket itself isn't there: only the queue's copy is on show. */
    fault: detail.data ? undefined : detail.error?.message,
    readAgain: detail.refresh,
    isOpen,
    isFetching: detail.loading || detail.isRevalidating,
    isBusy: (what: 'reply' | 'status') => busy(`${what} ${id}`),
    draft,
    setDraft,
    choose,
    close: () => setOpen(false),
    reply,
    mark,
    take,
    refresh,
  };
}

/** Nobody's words are closed away unread: the requester may have written since the ticket was opened. */
const standingOf = ({ status, messages }: SupportTicket) => ({
  by: [status, messages.length],
  isDone: status === 'resolved',
});

async function readAgain(id: string): Promise<SupportTicket> {
  const ticket = ticketIn(await supportApi.getTicketById(id), id);
  if (!ticket) throw new Error('The answer is another ticket.');
  return ticket;
}

/** Null when the answer is not that ticket. */
function ticketIn(answer: unknown, id: string): SupportTicket | null {
  const ticket = readSupportTicket(fieldsOf(answer));
  return ticket.id === id ? ticket : null;
}
