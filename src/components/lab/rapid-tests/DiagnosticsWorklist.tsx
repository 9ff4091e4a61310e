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
import { PairedList } from '@/ui/lists/PairedList';
import { Marks } from '@/ui/Marks';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { ordersUnder, readDiagnosticOrders, WORKLIST_TABS, type DiagnosticOrder } from './diagnosticOrder';
import { DiagnosticOrderSheet } from './DiagnosticOrderSheet';
import { OrderNote } from './OrderNote';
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
  const { row: selected, open, close } = useOpenRow(poll.data, 'This order is no longer on your worklist.');
  const transfer = useTransferChoice();

  const orders = poll.data ?? [];
  const shown = ordersUnder(tab, orders).filter(({ isStat }) => isStat || !isStatOnly);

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
        renderItem={({ item }) => <OrderCard order={item} onOpen={isDoctor ? undefined : open} />}
      />
      {selected && (
        <DiagnosticOrderSheet
          key={selected.id}
          order={selected}
          transfer={transfer}
          refresh={poll.refresh}
          onClose={close}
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
    <Marks
      marks={[
        [order.isStat && 'STAT', 'danger'],
        [order.needsPartner && '⚠️ Needs Partner Transfer', 'warning'],
        [order.isTransferred && '↗ Transferred', 'neutral'],
      ]}
    />
    <AgeCaption text={order.testNames} since={order.createdAt} />
    <OrderNote note={order.note} />
    {!!order.bill && (
      <Text variant="label" tone="primary">
        {order.bill}
      </Text>
    )}
  </Card>
);
