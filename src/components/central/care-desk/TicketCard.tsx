import type { CentralTicketUpdate } from '@/core/api/endpoints/central';
import { ticketStatusActions } from '@/core/rules/central/careDesk';
import { timeAgo } from '@/core/rules/time';
import { dots, labelOf } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons, type SmallButton } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import type { CentralTicket } from './useTickets';

/** The ticket for which a note is being written, and whether the note resolves it. */
export interface Noting {
  ticket: CentralTicket;
  kind: 'resolve' | 'note';
}

const PRIORITY_TONES = { urgent: 'danger', critical: 'danger', high: 'warning' } as const;

interface TicketCardProps {
  ticket: CentralTicket;
  isBusy: boolean;
  onChange: (ticket: CentralTicket, body: CentralTicketUpdate) => void;
  onNote: (noting: Noting) => void;
}

export function TicketCard({ ticket, isBusy, onChange, onNote }: TicketCardProps) {
  const { subject, requesterName, category, status, priority, createdAt, assignedTo, assignedToName } = ticket;
  // The card isn't drawn again while the ticket stays the same.
  const now = useNow(60_000);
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
            !!createdAt && `Opened ${timeAgo(createdAt, now)}`,
            assignedToName ? `With ${assignedToName}` : 'Unassigned',
          )}
        />
      </Row>
      <SmallButtons buttons={buttons} disabled={isBusy} />
    </Card>
  );
}
