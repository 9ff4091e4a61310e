import { useState } from 'react';

import { dots, labelOf } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { EmptyState } from '@/ui/EmptyState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Marks } from '@/ui/Marks';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ClinicalSheet } from './ClinicalSheet';
import { ForwardSheet } from './ForwardSheet';
import { LeadershipSheet } from './LeadershipSheet';
import { ReplyCard } from './ReplyCard';
import { formatShortTime, supportTone, withAside, type SupportTicket } from './tickets';
import type { TicketDesk } from './useTicketDesk';

const SUPPORT_MODES = { facility_direct: 'Facility Direct', hybrid_co_managed: 'Hybrid Co-Managed' };

interface TicketPaneProps {
  desk: TicketDesk;
  canForward: boolean;
  /** Where the pane takes the queue's place. */
  onBack?: () => void;
}

/** One ticket: whose it is, what was said, and the ways on. Mounted under the ticket's id. */
export function TicketPane({ desk, canForward, onBack }: TicketPaneProps) {
  const [sheet, setSheet] = useState<'forward' | 'clinical' | 'leadership'>();
  const { ticket } = desk;
  if (!ticket) {
    return (
      <Card>
        <EmptyState
          fill={false}
          emoji="💬"
          title="Select a support ticket"
          description="Tap any ticket in the queue to inspect facility attribution, last visit history, WhatsApp/Email replies, site forwarding, and doctor escalations."
        />
      </Card>
    );
  }
  const { id, number, channel, status, siteName, lastContactName, deliveryStatus, clinical } = ticket;
  const handOn = {
    ticket,
    onAnswer: desk.take,
    refresh: desk.refresh,
    onClose: () => setSheet(undefined),
  };
  return (
    <Stack>
      <SmallButtons buttons={[!!onBack && { label: '← Back to Ticket Queue', variant: 'outline', onPress: onBack }]} />
      <Card gap="sm">
        <Row between wrap>
          <Caption text={dots(number || id, channel.toUpperCase())} />
          <StatusBadge status={status} tone={supportTone(status)} />
        </Row>
        <Text variant="heading">{ticket.subject}</Text>
        <Caption
          text={dots(
            `Requester: ${ticket.requesterName || 'Patient / User'}`,
            ticket.requesterEmail,
            ticket.requesterPhone,
          )}
        />
        <Marks
          marks={[
            [labelOf(SUPPORT_MODES, ticket.supportMode, 'Central Managed'), 'neutral'],
            [siteName && `Site: ${siteName}`, 'info'],
            [lastContactName && `Last Contact: ${withAside(lastContactName, ticket.lastContactSource)}`, 'neutral'],
            [deliveryStatus && `WA: ${deliveryStatus}`, 'success'],
          ]}
        />
        {clinical && (
          <Notice
            tone={clinical.isEmergency ? 'danger' : 'primary'}
            text={dots('🩺 Clinical Governance Record', clinical.mode.replace('_', ' '))}
            note={clinical.doctorName && `Assigned Physician: ${clinical.doctorName}`}
          >
            {!!clinical.note && <Text variant="caption">{clinical.note}</Text>}
          </Notice>
        )}
        <SmallButtons
          buttons={[
            canForward && { label: '🏥 Forward to Facility', variant: 'outline', onPress: () => setSheet('forward') },
            { label: '🩺 Escalate Medical', variant: 'outline', onPress: () => setSheet('clinical') },
            { label: '⬆️ Escalate Leadership', variant: 'outline', onPress: () => setSheet('leadership') },
          ]}
        />
      </Card>
      <Conversation ticket={ticket} desk={desk} />
      <ReplyCard desk={desk} ticket={ticket} />
      {sheet === 'forward' && <ForwardSheet {...handOn} />}
      {sheet === 'clinical' && <ClinicalSheet {...handOn} />}
      {sheet === 'leadership' && <LeadershipSheet {...handOn} />}
    </Stack>
  );
}

function Conversation({ ticket, desk }: { ticket: SupportTicket; desk: TicketDesk }) {
  const first = {
    heading: dots('Initial Request', formatShortTime(ticket.createdAt)),
    content: ticket.description,
    isRequesters: true,
  };
  return (
    <Card gap="sm">
      <CardHead title="Zero-PHI Conversation Thread">
        {desk.isFetching && <Caption role="status" text="Loading…" />}
      </CardHead>
      {desk.isOld && <StaleBadge lastUpdatedAt={desk.readAt} stale />}
      {!!desk.fault && (
        <Notice tone="danger" text={desk.fault} button={{ label: 'Try again', onPress: desk.readAgain }} />
      )}
      {[first, ...ticket.messages].map(({ heading, content, isRequesters }, place) => (
        <Card key={place} elevation="none" gap="xs" tinted tone={isRequesters ? undefined : 'primary'}>
          <Caption text={heading} tone={isRequesters ? undefined : 'primary'} />
          <Text selectable>{content}</Text>
        </Card>
      ))}
    </Card>
  );
}
