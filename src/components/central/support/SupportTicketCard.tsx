import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import { supportTone, withAside, type SupportTicket } from './tickets';

interface SupportTicketCardProps {
  ticket: SupportTicket;
  isSelected: boolean;
  onChoose: (ticket: SupportTicket) => void;
}

export function SupportTicketCard({ ticket, isSelected, onChoose }: SupportTicketCardProps) {
  const { id, number, channel, status, subject, siteName, siteCity, lastContactName, clinical } = ticket;
  return (
    <Card gap="sm" tinted tone={isSelected ? 'primary' : undefined} onPress={() => onChoose(ticket)}>
      <Row between wrap>
        <Caption
          text={dots(number || id.slice(0, 10), channel.toUpperCase())}
          tone={isSelected ? 'primary' : undefined}
        />
        <StatusBadge status={status} tone={supportTone(status)} />
      </Row>
      <CardHead
        title={subject}
        caption={ticket.requesterName || ticket.requesterEmail || ticket.requesterPhone || 'Quenmara User'}
      />
      <Marks
        marks={[
          [siteName && `Site: ${withAside(siteName, siteCity)}`, 'info'],
          [lastContactName && `Last Visit: ${lastContactName}`, 'neutral'],
          [ticket.isForwarded && 'Forwarded to Site', 'info'],
          [clinical && clinicalMark(clinical), clinical && clinical.isEmergency ? 'danger' : 'warning'],
        ]}
      />
    </Card>
  );
}

function clinicalMark({ doctorName, isEmergency }: Exclude<SupportTicket['clinical'], false>): string {
  if (doctorName) return `MD: ${doctorName}`;
  return isEmergency ? 'Urgent Clinical / 112' : 'Clinical Escalation';
}
