import { useState } from 'react';

import { procurementApi } from '@/core/api/endpoints/procurement';
import { useLoad } from '@/core/data/useLoad';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { loadAssets, loadWorkOrders, type FacilityAsset } from './assets';
import { RegisterScreen } from './RegisterScreen';

export function AssetStatusScreen() {
  const [selectedId, setSelectedId] = useState<string>();
  return (
    <RegisterScreen
      title="Asset Status"
      load={loadAssets}
      placeholder="Search assets…"
      tabs={{ Active: ({ status }) => status === 'active', 'In Repair': ({ status }) => status === 'in_repair' }}
      searched={({ name, tag, serialNumber }) => [name, tag, serialNumber]}
      empty={{ title: 'No assets', description: 'No assets found for this facility.' }}
      renderItem={({ item }) => (
        <Card onPress={() => setSelectedId(item.id)}>
          <CardHead title={item.name} caption={dots(item.tag, item.model || '—')}>
            {!!item.status && <StatusBadge {...item.badge} />}
          </CardHead>
        </Card>
      )}
    >
      {({ data, refresh }) => {
        const asset = data?.find(({ id }) => id === selectedId);
        return (
          asset && (
            <AssetSheet key={asset.id} asset={asset} onChanged={refresh} onClose={() => setSelectedId(undefined)} />
          )
        );
      }}
    </RegisterScreen>
  );
}

interface AssetSheetProps {
  asset: FacilityAsset;
  /** Work on it changes its status too. */
  onChanged: () => Promise<void>;
  onClose: () => void;
}

function AssetSheet({ asset, onChanged, onClose }: AssetSheetProps) {
  const orders = useLoad(asset.id, () => loadWorkOrders(asset.id), { on: 'open', fail: 'Could not load work orders' });
  const { run, busy } = useAction();
  const refresh = () => Promise.all([orders.refresh(), onChanged()]);
  const start = (id: string) =>
    run(id, () => procurementApi.startWorkOrder(id, { trackDowntime: true }), {
      ok: 'Work order started',
      fail: 'Could not start work order',
      refresh,
    });
  const complete = (id: string) =>
    run(id, () => procurementApi.completeWorkOrder(id), {
      ok: 'Work order completed',
      fail: 'Could not complete work order',
      refresh,
    });

  return (
    <Sheet visible title={asset.name || 'Asset'} onClose={onClose}>
      <Stack>
        <Facts
          facts={[
            ['Asset Tag', asset.tag],
            ['Category', asset.category],
            ['Status', asset.badge.label],
            ['Serial Number', asset.serialNumber],
            ['Model', asset.model],
          ]}
        />
        <Text variant="heading">Maintenance Work Orders</Text>
        <Caption text={orders.loading && 'Loading…'} />
        {orders.error && (
          <Notice tone="danger" text={orders.error.message} button={{ label: 'Try again', onPress: refresh }} />
        )}
        <Caption text={orders.data?.length === 0 && 'No work orders for this asset.'} />
        {orders.data?.map(({ id, title, caption, status, badge }) => (
          <Card key={id} gap="sm" elevation="none">
            <CardHead title={title} caption={caption}>
              {!!status && <StatusBadge {...badge} />}
            </CardHead>
            <SmallButtons
              buttons={[
                status === 'open' && { label: 'Start', loading: busy(id), onPress: () => start(id) },
                status === 'in_progress' && { label: 'Complete', loading: busy(id), onPress: () => complete(id) },
              ]}
            />
          </Card>
        ))}
      </Stack>
    </Sheet>
  );
}
