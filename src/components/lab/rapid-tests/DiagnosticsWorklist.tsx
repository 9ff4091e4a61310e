import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { diagnosticsApi } from '@/core/api/endpoints/diagnostics';
import { usePoll } from '@/core/data/usePoll';
import { timeAgo } from '@/core/rules/time';
import { dots, plural } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Chip } from '@/ui/Chip';
import { ListScreen } from '@/ui/ListScreen';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Strip } from '@/ui/Strip';
import { Text } from '@/ui/Text';

import { readDiagnosticOrders, WORKLIST_TABS, type DiagnosticOrder } from './diagnosticOrder';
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
  const [tab, setTab] = useState<(typeof WORKLIST_TABS)[number]>(WORKLIST_TABS[0]);
  const [isStatOnly, setStatOnly] = useState(false);
  const [selectedId, setSelectedId] = useState<string>();
  const transfer = useTransferChoice();

  const orders = poll.data ?? [];
  const shown = orders.filter((order) => tab.holds(order) && (order.isStat || !isStatOnly));
  // The sheet follows the list: a payment that arrived without an answer must not be offered again.
  const selected = orders.find(({ id }) => id === selectedId);

  const filters = (
    <Stack bottom="md">
      <Strip>
        {WORKLIST_TABS.map((one) => (
          <Chip
            key={one.label}
            label={one.label === 'All' && orders.length ? `All (${orders.length})` : one.label}
            selected={one === tab}
            onPress={() => setTab(one)}
          />
        ))}
      </Strip>
      <Row between>
        <Text variant="caption" muted grow>
          {poll.data && `Showing ${plural(shown.length, 'order')}`}
        </Text>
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
      <ListScreen
        title={title}
        subtitle={subtitle}
        headerLeft={<BackNav />}
        headerRight={<HeaderActions />}
        ListHeaderComponent={filters}
        data={shown}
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
    <Row between wrap>
      <Text variant="bodyMedium" strong numberOfLines={1}>
        {order.patientName ?? 'Patient'}
      </Text>
      <StatusBadge status={order.status} />
    </Row>
    {(order.isStat || order.needsPartner || order.isTransferred) && (
      <Row wrap>
        {order.isStat && <StatusBadge label="STAT" tone="danger" />}
        {order.needsPartner && <StatusBadge label="⚠️ Needs Partner Transfer" tone="warning" dot={false} />}
        {order.isTransferred && <StatusBadge label="↗ Transferred" tone="neutral" dot={false} />}
      </Row>
    )}
    <Text variant="caption" muted numberOfLines={2}>
      {dots(order.testNames, timeAgo(order.createdAt))}
    </Text>
    <OrderNote note={order.note} />
    {!!order.bill && (
      <Text variant="label" tone="primary">
        {order.bill}
      </Text>
    )}
  </Card>
);
