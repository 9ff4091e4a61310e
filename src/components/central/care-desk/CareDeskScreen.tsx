import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import type { CentralTicketUpdate } from '@/core/api/endpoints/central';
import { CENTRAL_TICKET_TABS } from '@/core/rules/central/careDesk';
import { Button } from '@/ui/Button';
import { PairedList } from '@/ui/lists/PairedList';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { ReasonSheet } from '@/ui/sheets/ReasonSheet';
import { Stack } from '@/ui/Stack';

import { couldNotRefresh } from '../couldNotRefresh';
import { TicketCard, type Noting } from './TicketCard';
import { useTickets, type CentralTicket } from './useTickets';

const TABS = CENTRAL_TICKET_TABS.map(({ key, label }) => ({ value: key, label }));
const WORDS = { ok: 'Ticket updated', fail: 'Could not update this ticket' };

const NOTE_SHEETS = {
  resolve: {
    title: 'Resolve ticket',
    intro: 'Add a note if it helps whoever reads this next (optional).',
    submit: 'Confirm',
    min: 0,
  },
  note: { title: 'Add a note', intro: 'The note is recorded on the ticket with your name.', submit: 'Save note' },
};

/** Patients' tickets at the hub: taken, moved on, resolved. */
export function CareDeskScreen() {
  const [tab, setTab] = useState('open');
  const [noting, setNoting] = useState<Noting>();
  const { list, loadMore, isLoadingMore, change, refresh } = useTickets(tab);
  const { run, busy } = useAction();
  const apply = (ticket: CentralTicket, body: CentralTicketUpdate) =>
    run(ticket.id, () => change(ticket, body), { ...WORDS, about: ticket.subject, refresh });

  return (
    <>
      <PairedList
        ListHeaderComponent={
          <Stack gap="none" bottom="md">
            <WorkHeader context="Care desk" />
            <SegmentedTabs wraps options={TABS} value={tab} onChange={setTab} />
          </Stack>
        }
        data={list.data?.tickets ?? []}
        state={{
          of: { ...list, accessError: null },
          skeletons: 3,
          whenStale: 'error',
          failAlways: list.data?.tickets.length ? couldNotRefresh(list.error) : undefined,
          empty: {
            emoji: '🎧',
            title: tab === 'resolved' ? 'No resolved tickets' : 'No tickets here',
            description: 'Patient care desk tickets for Quenmara Central will appear here.',
          },
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <TicketCard ticket={item} isBusy={busy(item.id)} onChange={apply} onNote={setNoting} />
        )}
        ListFooterComponent={
          <Stack top="md">
            {!!list.data?.nextCursor && (
              <Button label="Load more" variant="outline" loading={isLoadingMore} onPress={loadMore} />
            )}
          </Stack>
        }
      />
      {noting && (
        <ReasonSheet
          visible
          {...NOTE_SHEETS[noting.kind]}
          thing={`care desk ${noting.kind} ${noting.ticket.id}`}
          {...WORDS}
          about={noting.ticket.subject}
          label="Note"
          max={1000}
          missing="Write the note first."
          send={(note) =>
            change(noting.ticket, {
              status: noting.kind === 'resolve' ? 'resolved' : undefined,
              note: note || undefined,
            })
          }
          refresh={refresh}
          onClose={() => setNoting(undefined)}
        />
      )}
    </>
  );
}
