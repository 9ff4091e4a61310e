import { Caption } from '@/ui/Caption';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { canOfferCourierForActive, type Delivery, courierOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import { useIsMoving } from '../useIsMoving';
import type { Dispatch } from './useDispatch';

interface ActiveCardProps {
  delivery: Delivery;
  isLive: boolean;
  dispatch: Dispatch;
}

export function ActiveCard({ delivery, isLive, dispatch }: ActiveCardProps) {
  const isMoving = useIsMoving(delivery.rider);
  return (
    <DeliveryCard
      delivery={delivery}
      emoji="🛵"
      meta={courierOf(delivery)}
      more={<Caption tone="success" text={isLive && isMoving && '● Live location tracking'} />}
    >
      <SmallButtons
        variant="outline"
        disabled={dispatch.isBusy(delivery.id)}
        buttons={[
          canOfferCourierForActive(delivery) && {
            label: dispatch.isHandingOff(delivery.id) ? 'Dispatching Fez…' : '🚚 Dispatch via Fez',
            onPress: () => dispatch.handOff(delivery),
          },
        ]}
      />
    </DeliveryCard>
  );
}
