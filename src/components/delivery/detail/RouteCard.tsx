import { fieldsOf, text } from '@/core/base/readers';
import { finiteNumber } from '@/core/rules/numbers';
import type { LatLng } from '@/core/rules/positions';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { DeliveryRouteMap } from '@/ui/DeliveryRouteMap';
import { Facts } from '@/ui/Facts';
import { StatusBadge } from '@/ui/StatusBadge';

import { type Delivery, isRiderActive } from '../delivery';
import { useIsMoving } from '../useIsMoving';

interface RouteCardProps {
  delivery: Delivery;
  /** The device's own position, for the rider who carries it. */
  here?: LatLng;
  isLive: boolean;
  eta?: ReturnType<typeof readEta>;
}

export function RouteCard({ delivery, here, isLive, eta }: RouteCardProps) {
  const { pickup, dropoff, rider = here } = delivery;
  const isMoving = useIsMoving(delivery.rider);
  const isUnderWay = isRiderActive(delivery);
  if (!isUnderWay && !pickup && !dropoff && !rider) return null;
  return (
    <Card gap="md">
      <CardHead title={isUnderWay ? 'Live tracking' : 'Delivery route'} isHeading>
        {rider && isLive && (isMoving || !delivery.rider) && <StatusBadge label="Live" tone="success" />}
      </CardHead>
      <DeliveryRouteMap
        height={210}
        pickup={pickup}
        dropoff={dropoff}
        dropoffLabel="Destination"
        rider={rider}
        riderLabel={delivery.agentName}
        encodedPolyline={delivery.encodedPolyline ?? eta?.encodedPolyline}
        addressText={delivery.address}
      />
      {isUnderWay && eta && (
        <Facts
          facts={[
            ['Distance', eta.distanceKm !== null && `${eta.distanceKm} km`],
            ['ETA', eta.minutes !== null && (eta.minutes > 0 ? `${eta.minutes} min` : 'Arrived')],
          ]}
        />
      )}
    </Card>
  );
}

export function readEta(answer: unknown) {
  const { distanceKm, etaMinutes, encodedPolyline } = fieldsOf(answer);
  return {
    distanceKm: finiteNumber(distanceKm),
    minutes: finiteNumber(etaMinutes),
    encodedPolyline: text(encodedPolyline),
  };
}
