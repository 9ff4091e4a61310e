import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import type { CentralTicketUpdate } from '@/core/api/endpoints/central';
import { CENTRAL_TICKET_TABS, ticketStatusActions } from '@/core/rules/careDesk';
import { timeAgo } from '@/core/rules/time';
import { dots, labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/PairedList';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { SmallButtons, type SmallButton } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { useAction } from '@/ui/useAction';

import { couldNotRefresh } from '../failures';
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

interface Noting {
  ticket: CentralTicket;
  kind: keyof typeof NOTE_SHEETS;
}

/** Patients' tickets at the hub: taken, moved on, resolved. */
export function CareDeskScreen() {
  const [tab, setTab] = useState('open');
  const [noting, setNoting] = useState<Noting>();
  const { list, loadMore, isLoadingMore, change } = useTickets(tab);
  const { run, busy } = useAction();
  // Nobody waits for it: the answer to the change is on show already.
  const refresh = () => void list.refresh();
  const apply = (ticket: CentralTicket, body: CentralTicketUpdate) =>
    run(ticket.id, () => change(ticket, body), { ...WORDS, refresh });

  return (
    <>
      <PairedList
        ListHeaderComponent={
          <Stack gap="none" bottom="md">
            <WorkHeader context="Care desk" />
            <SegmentedTabs options={TABS} value={tab} onChange={setTab} />
          </Stack>
        }
        data={list.data?.tickets ?? []}
        state={{
          of: { ...list, accessError: null },
          skeletons: 3,
          whenStale: list.data?.tickets.length ? 'error' : 'replace',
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
          {...WORDS}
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

const PRIORITY_TONES = { urgent: 'danger', critical: 'danger', high: 'warning' } as const;

interface TicketCardProps {
  ticket: CentralTicket;
  isBusy: boolean;
  onChange: (ticket: CentralTicket, body: CentralTicketUpdate) => void;
  onNote: (noting: Noting) => void;
}

function TicketCard({ ticket, isBusy, onChange, onNote }: TicketCardProps) {
  const { subject, requesterName, category, status, priority, createdAt, assignedTo, assignedToName } = ticket;
  const moveTo = (next: string) =>
    next === 'resolved' ? onNote({ ticket, kind: 'resolve' }) : onChange(ticket, { status: next });
  const buttons: SmallButton[] = [
    assignedTo
      ? { label: 'Release', variant: 'outline', onPress: () => onChange(ticket, { assignedTo: null }) }
      : { label: 'Take', loading: isBusy, onPress: () => onChange(ticket, { assignedTo: 'me' }) },
    ...ticketStatusActions(status).map((action): SmallButton => ({
      label: action.label,
      variant: 'outline',
      onPress: () => moveTo(action.status),
    })),
    { label: 'Add note', variant: 'ghost', onPress: () => onNote({ ticket, kind: 'note' }) },
  ];
  return (
    <Card gap="sm">
      <CardHead title={subject} caption={dots(requesterName, category)}>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      <Row wrap>
        {!!priority && (
          <StatusBadge
            status={priority}
            dot={false}
            tone={labelOf(PRIORITY_TONES, priority.toLowerCase(), 'neutral' as const)}
          />
        )}
        <Caption
          text={dots(
            !!createdAt && `Opened ${timeAgo(createdAt)}`,
            assignedToName ? `With ${assignedToName}` : 'Unassigned',
          )}
        />
      </Row>
      <SmallButtons buttons={buttons.map((button) => ({ ...button, disabled: isBusy }))} />
    </Card>
  );
}
