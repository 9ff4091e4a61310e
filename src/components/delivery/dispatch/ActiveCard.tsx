import { Caption } from '@/ui/Caption';
import { SmallButtons } from '@/ui/SmallButtons';

import { canOfferCourierForActive, type Delivery, courierOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import type { Dispatch } from './useDispatch';

export const ActiveCard = ({ delivery, dispatch }: { delivery: Delivery; dispatch: Dispatch }) => (
  <DeliveryCard
    delivery={delivery}
    emoji="🛵"
    meta={courierOf(delivery)}
    more={<Caption tone="success" text={!!delivery.rider && '● Live location tracking'} />}
  >
    <SmallButtons
      variant="outline"
      disabled={dispatch.isBusy(delivery.id)}
      buttons={[
        canOfferCourierForActive(delivery) && {
          label: dispatch.isHandingOff(delivery.id) ? 'Dispatching…' : '🚚 Dispatch via courier partner',
          onPress: () => dispatch.handOff(delivery.id),
        },
      ]}
    />
  </DeliveryCard>
);
