import { useState } from 'react';

import { openDelivery } from '@/components/shared/openDelivery';
import { deliveryAdminApi } from '@/core/api/endpoints/deliveries';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { DeliveryRouteMap } from '@/ui/DeliveryRouteMap';
import { ListState } from '@/ui/lists/ListState';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Screen } from '@/ui/screens/Screen';
import { Section } from '@/ui/Section';

import { type Delivery, deliveryTitle, readDeliveries } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import { useIsMoving } from '../useIsMoving';

/** Every delivery under way on one map, one of them with its route. */
export function LiveMapScreen() {
  const facilityId = useFacilityId();
  const live = usePoll(async () => readDeliveries(await deliveryAdminApi.live(facilityId)), {
    interval: POLL_INTERVALS.slaBoard,
    pollKey: facilityId,
  });
  const [chosenId, setChosenId] = useState<string>();
  const all = live.data ?? [];
  const featured =
    all.find(({ id }) => id === chosenId) ??
    all.find(({ rider, dropoff, pickup }) => rider ?? dropoff ?? pickup) ??
    all[0];
  return (
    <Screen scroll title="Live delivery map" subtitle={featured && `${all.length} active`} headerLeft={<BackNav />}>
      <ListState
        of={live}
        isEmpty={!featured}
        skeletons={2}
        empty={{
          emoji: '🗺️',
          title: 'No active deliveries',
          description: 'There are no deliveries in transit right now.',
        }}
      >
        <Columns>
          <Column>{featured && <FleetMap featured={featured} others={all.filter((one) => one !== featured)} />}</Column>
          <Column>
            <Section title="Active deliveries">
              {all.map((delivery, place) => (
                <FleetCard
                  key={delivery.id || place}
                  delivery={delivery}
                  isFeatured={delivery === featured}
                  isFresh={!live.stale}
                  onPress={() => setChosenId(delivery.id)}
                />
              ))}
            </Section>
          </Column>
        </Columns>
      </ListState>
    </Screen>
  );
}

function FleetMap({ featured, others }: { featured: Delivery; others: Delivery[] }) {
  const { id, address, pickup, dropoff, rider, agentName, encodedPolyline } = featured;
  return (
    <Card gap="md">
      <CardHead title={deliveryTitle(featured)} caption={address ?? 'Unknown'}>
        <Button label="Details" variant="outline" size="sm" fullWidth={false} onPress={() => openDelivery(id)} />
      </CardHead>
      <DeliveryRouteMap
        height={250}
        pickup={pickup}
        dropoff={dropoff}
        rider={rider}
        riderLabel={agentName}
        extraMarkers={others.flatMap(markerOf)}
        encodedPolyline={encodedPolyline}
        addressText={address}
      />
    </Card>
  );
}

function markerOf({ id, rider, dropoff, agentName, pharmacyName }: Delivery) {
  const position = rider ?? dropoff;
  return position ? [{ id, ...position, label: agentName ?? pharmacyName ?? 'Rider' }] : [];
}

interface FleetCardProps {
  delivery: Delivery;
  isFeatured: boolean;
  /** The positions have just been read. */
  isFresh: boolean;
  onPress: () => void;
}

function FleetCard({ isFresh, ...props }: FleetCardProps) {
  const { id, rider, address = 'Unknown' } = props.delivery;
  const isMoving = useIsMoving(rider);
  const isLive = isFresh && isMoving;
  const fix = rider
    ? `${isLive ? '● Live' : 'Last seen'} · ${rider.lat.toFixed(4)}, ${rider.lng.toFixed(4)}`
    : 'Awaiting GPS fix';
  return (
    <DeliveryCard
      {...props}
      emoji={rider ? '🛵' : '📦'}
      address={address}
      more={<Caption tone={rider && isLive ? 'success' : undefined} text={fix} />}
    >
      <SmallButtons buttons={[{ label: 'Track', variant: 'ghost', onPress: () => openDelivery(id) }]} />
    </DeliveryCard>
  );
}
