import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { usePoll } from '@/core/data/usePoll';
import { plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { AgeCaption } from '@/ui/AgeCaption';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/PairedList';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ordersUnder, readDiagnosticOrders, WORKLIST_TABS, type DiagnosticOrder } from './diagnosticOrder';
import { DiagnosticOrderSheet, OrderNote } from './DiagnosticOrderSheet';
import { useTransferChoice } from './TransferPanel';

const DOCTOR = {
  load: diagnosticsApi.mine,
  title: 'My Test Orders',
  subtitle: 'Tests you requested mid-consult',
  description: 'Tests you order from a consult appear here.',
};
const FACILITY = {
  load: diagnosticsApi.worklist,
  title: 'Diagnostics Worklist',
  subtitle: 'Accept → Bill → Run → Upload Results / Transfer',
  description: 'Requested rapid tests for your facility will appear here instantly.',
};

/** A facility works its rapid-test orders here; a doctor follows their own. */
export function DiagnosticsWorklist() {
  const isDoctor = useAuthStore(({ user }) => user?.role === 'doctor');
  const { load, title, subtitle, description } = isDoctor ? DOCTOR : FACILITY;
  const poll = usePoll(async () => readDiagnosticOrders(await load()), { interval: 20_000, pollKey: title });
  const [tab, setTab] = useState('all');
  const [isStatOnly, setStatOnly] = useState(false);
  const [selectedId, setSelectedId] = useState<string>();
  const transfer = useTransferChoice();

  const orders = poll.data ?? [];
  const shown = ordersUnder(tab, orders).filter(({ isStat }) => isStat || !isStatOnly);
  // The sheet follows the list: a payment that arrived without an answer must not be offered again.
  const selected = orders.find(({ id }) => id === selectedId);

  const filters = (
    <Stack bottom="md">
      <PillTabs
        options={WORKLIST_TABS.map(({ value, label }) => ({
          value,
          label,
          badge: value === 'all' ? orders.length : 0,
        }))}
        value={tab}
        onChange={setTab}
      />
      <Row between>
        <Caption grow text={poll.data && `Showing ${plural(shown.length, 'order')}`} />
        <Button
          label={isStatOnly ? '⚡ STAT Only (Active)' : '⚡ STAT Only'}
          variant={isStatOnly ? 'danger' : 'outline'}
          size="sm"
          fullWidth={false}
          onPress={() => setStatOnly(!isStatOnly)}
        />
      </Row>
    </Stack>
  );
  return (
    <>
      <PairedList
        title={title}
        subtitle={subtitle}
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        ListHeaderComponent={filters}
        data={shown}
        keyExtractor={({ id }) => id}
        state={{ of: poll, skeletons: 3, empty: { emoji: '🧪', title: 'No orders found', description } }}
        renderItem={({ item }) => <OrderCard order={item} onOpen={isDoctor ? undefined : setSelectedId} />}
      />
      {selected && (
        <DiagnosticOrderSheet
          key={selected.id}
          order={selected}
          transfer={transfer}
          refresh={poll.refresh}
          onClose={() => setSelectedId(undefined)}
        />
      )}
    </>
  );
}

const OrderCard = ({ order, onOpen }: { order: DiagnosticOrder; onOpen?: (id: string) => void }) => (
  <Card gap="sm" onPress={onOpen && (() => onOpen(order.id))}>
    <CardHead title={order.patientName ?? 'Patient'}>
      <StatusBadge status={order.status} />
    </CardHead>
    {(order.isStat || order.needsPartner || order.isTransferred) && (
      <Row wrap>
        {order.isStat && <StatusBadge label="STAT" tone="danger" />}
        {order.needsPartner && <StatusBadge label="⚠️ Needs Partner Transfer" tone="warning" dot={false} />}
        {order.isTransferred && <StatusBadge label="↗ Transferred" tone="neutral" dot={false} />}
      </Row>
    )}
    <AgeCaption text={order.testNames} since={order.createdAt} numberOfLines={2} />
    <OrderNote note={order.note} />
    {!!order.bill && (
      <Text variant="label" tone="primary">
        {order.bill}
      </Text>
    )}
  </Card>
);
