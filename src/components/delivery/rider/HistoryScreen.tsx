import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { usePoll } from '@/core/data/usePoll';
import { statusIn } from '@/core/rules/statusIn';
import { formatDateTime, timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { ListScreen } from '@/ui/lists/ListScreen';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { useNow } from '@/ui/useNow';

import { type Delivery, feeOf, FINISHED_STATUSES, readDeliveries, UNKNOWN_ADDRESS } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';

/** The rider's finished jobs. */
export function HistoryScreen() {
  const mine = usePoll(async () => readDeliveries(await deliveryApi.mine()), { interval: 60_000 });
  const [tab, setTab] = useState<keyof typeof EMPTY>('completed');
  const all = (mine.data ?? []).filter(statusIn(...FINISHED_STATUSES));
  const completed = all.filter(({ status }) => status === 'delivered');
  const cancelled = all.filter(({ status }) => status !== 'delivered');
  return (
    <ListScreen
      title="History"
      headerRight={<HeaderActions />}
      data={{ completed, cancelled, all }[tab]}
      state={{
        of: mine,
        skeletons: 4,
        empty: { ...EMPTY[tab], description: 'Your delivery history will appear here.' },
      }}
      ListHeaderComponent={
        <Stack bottom="md">
          <SegmentedTabs
            value={tab}
            onChange={setTab}
            options={[
              { value: 'completed', label: 'Completed', badge: completed.length },
              { value: 'cancelled', label: 'Cancelled', badge: cancelled.length },
              { value: 'all', label: 'All' },
            ]}
          />
        </Stack>
      }
      renderItem={({ item }) => <FinishedCard delivery={item} />}
    />
  );
}

function FinishedCard({ delivery }: { delivery: Delivery }) {
  const { status, streetAddress = UNKNOWN_ADDRESS, deliveredAt, createdAt } = delivery;
  const now = useNow(60_000);
  return (
    <DeliveryCard
      delivery={delivery}
      emoji={status === 'delivered' ? '✅' : '❌'}
      address={streetAddress}
      meta={dots(formatDateTime(deliveredAt) || timeAgo(createdAt, now), feeOf(delivery))}
    />
  );
}

const EMPTY = {
  completed: { emoji: '✅', title: 'No completed deliveries' },
  cancelled: { emoji: '🗂', title: 'No cancelled deliveries' },
  all: { emoji: '🗂', title: 'No delivery history' },
};
