import { useState } from 'react';

import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { SwitchRow } from '@/ui/fields/SwitchRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { SUPPORT_EMAIL, SUPPORT_WHATSAPP, withAside, type SupportTicket } from './tickets';
import type { TicketDesk } from './useTicketDesk';

export function ReplyCard({ desk, ticket }: { desk: TicketDesk; ticket: SupportTicket }) {
  const { status, channel } = ticket;
  // Until a switch is touched, a reply goes wherever the requester can be reached.
  const [switched, setSwitched] = useState<{ syncWhatsApp?: boolean; syncEmail?: boolean }>({});
  const syncWhatsApp = switched.syncWhatsApp ?? (!!ticket.requesterPhone || channel === 'whatsapp');
  const syncEmail = switched.syncEmail ?? (!!ticket.requesterEmail || channel === 'email');
  const marking = { variant: 'outline', loading: desk.isBusy('status') } as const;
  return (
    <Card title="Reply & Omnichannel Sync">
      <Input
        label="Support Reply (Never ask for health records in support chat)"
        placeholder="Type a verified response for the patient or site..."
        multiline
        numberOfLines={3}
        value={desk.draft}
        onChangeText={desk.setDraft}
      />
      <SwitchRow
        title={withAside('Sync WhatsApp', SUPPORT_WHATSAPP)}
        isOn={syncWhatsApp}
        onChange={(isOn) => setSwitched({ ...switched, syncWhatsApp: isOn })}
      />
      <SwitchRow
        title={withAside('Sync Email', SUPPORT_EMAIL)}
        isOn={syncEmail}
        onChange={(isOn) => setSwitched({ ...switched, syncEmail: isOn })}
      />
      <SmallButtons
        buttons={[
          {
            label: 'Send Reply',
            disabled: !desk.draft.trim(),
            loading: desk.isBusy('reply'),
            onPress: () => desk.reply({ syncWhatsApp, syncEmail }),
          },
          !['in_progress', 'resolved'].includes(status) && {
            label: 'Mark In Progress',
            ...marking,
            onPress: () => desk.mark('in_progress'),
          },
          !['resolved', 'closed'].includes(status) && {
            label: 'Mark Resolved',
            ...marking,
            onPress: () => desk.mark('resolved'),
          },
        ]}
      />
    </Card>
  );
}
