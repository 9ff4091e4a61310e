import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { useLoad } from '@/core/data/useLoad';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { ListState } from '@/ui/lists/ListState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { useBackButton } from '@/ui/screens/useBackButton';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useAction } from '@/ui/sending/useAction';
import { Split } from '@/ui/Split';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';
import { useIsWide } from '@/ui/useCentred';

import { useLatest } from '../useLatest';
import { loadAgents } from './agents';
import { StaffAccess } from './StaffAccess';
import { SupportTicketCard } from './SupportTicketCard';
import { TicketPane } from './TicketPane';
import {
  loadSupportQueue,
  loadSupportStats,
  SUPPORT_EMAIL,
  SUPPORT_STAFF_ROLES,
  SUPPORT_WHATSAPP,
  type SupportStats,
  type SupportTicket,
} from './tickets';
import { useTicketDesk } from './useTicketDesk';

const FILTERS = [
  { value: 'all', label: 'All' },
  { value: 'open', label: 'Open' },
  { value: 'in_progress', label: 'In Progress' },
  { value: 'escalated', label: 'Escalated' },
  { value: 'resolved', label: 'Resolved' },
];

/** The support desk: the queue and the chosen ticket, side by side where there is room. */
export function ProSupportTicketsScreen() {
  const isStaff = useAuthStore(({ user }) => SUPPORT_STAFF_ROLES.includes(user?.role?.toLowerCase() ?? ''));
  const isWide = useIsWide();
  const [tab, setTab] = useState<'queue' | 'agents'>('queue');
  const [filter, setFilter] = useState('all');
  const queue = useLoad(filter, () => loadSupportQueue(filter));
  const stats = useLoad(filter, loadSupportStats, { keep: true });
  const agents = useLoad(isStaff ? filter : null, loadAgents, { on: 'open', keep: true });
  // Of whichever filter is on show by then: a changed ticket may have moved there.
  const onShow = useLatest([queue, stats, agents]);
  const refresh = () => Promise.all(onShow().map((read) => read.refresh()));
  const desk = useTicketDesk(queue, isWide, refresh);
  const { run, busy } = useAction();

  // On a phone a ticket has the screen to itself, from its top: nobody replies without seeing to whom.
  const isReading = !isWide && desk.isOpen;
  useBackButton(isReading ? desk.close : undefined);
  const list = (
    <Stack>
      <ListState
        of={queue}
        isEmpty={!queue.data?.length}
        empty={{
          emoji: '✅',
          title: 'No matching tickets',
          description: 'Tickets matching your role, facility scope, and selected filter appear here.',
        }}
      >
        {queue.data?.map((ticket) => (
          <SupportTicketCard
            key={ticket.id}
            ticket={ticket}
            isSelected={ticket.id === desk.ticket?.id}
            onChoose={desk.choose}
          />
        ))}
      </ListState>
    </Stack>
  );
  const pane = (
    <TicketPane key={desk.ticket?.id} desk={desk} canForward={isStaff} onBack={isWide ? undefined : desk.close} />
  );

  return (
    <Screen
      page={isReading ? 'ticket' : 'queue'}
      scroll
      gap="md"
      maxWidth="none"
      title="Support & Site Escalations"
      subtitle="Zero-PHI omnichannel queue · Central, Facility Direct, Hybrid & Licensed MD Escalation"
      headerRight={<HeaderActions />}
    >
      <Notice
        tone="info"
        text={`🛡️ Verified Official Channels: ${dots(SUPPORT_WHATSAPP && `WhatsApp ${SUPPORT_WHATSAPP}`, `Email ${SUPPORT_EMAIL}`)}`}
        note="No local media downloads permitted on mobile/tablet · Never solicit OTPs, passwords, or private health files in support chat."
      />
      {isStaff && !isReading && (
        <SegmentedTabs
          wraps
          options={[
            { value: 'queue', label: 'Support Queue', badge: queue.data?.length },
            { value: 'agents', label: 'Staff MFA & Access', badge: agents.data?.length },
          ]}
          value={tab}
          onChange={setTab}
        />
      )}
      {isReading ? (
        pane
      ) : tab === 'agents' ? (
        <StaffAccess of={agents} refresh={refresh} />
      ) : (
        <>
          <QueueFigures stats={stats.data} tickets={queue.data} />
          <PillTabs options={FILTERS} value={filter} onChange={setFilter} />
          <Row end>
            <SmallButtons
              buttons={[
                {
                  label: busy() ? 'Refreshing…' : '↻ Refresh',
                  variant: 'outline',
                  loading: busy(),
                  onPress: () => run('refresh', refresh),
                },
              ]}
            />
          </Row>
          {isWide ? <Split list={list} detail={pane} /> : list}
        </>
      )}
    </Screen>
  );
}

/** As the server counts them; where it hasn't, of the tickets on show. */
function QueueFigures({ stats, tickets }: { stats?: SupportStats; tickets?: SupportTicket[] }) {
  const counted = (status: 'open' | 'escalated' | 'resolved') =>
    stats?.[status] ?? tickets?.filter((ticket) => ticket.status === status).length;
  const active = tickets?.filter(({ status }) => status !== 'resolved' && status !== 'closed');
  return (
    <Tiles
      tiles={[
        { label: 'Active', value: stats?.active ?? active?.length },
        { label: 'Open', value: counted('open'), tone: 'warning' },
        { label: 'Escalated', value: counted('escalated'), tone: 'danger' },
        { label: 'Resolved', value: counted('resolved'), tone: 'success' },
      ]}
    />
  );
}
