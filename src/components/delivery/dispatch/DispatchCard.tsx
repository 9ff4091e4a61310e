import { useState } from 'react';

import { dots } from '@/core/rules/words';
import { AgeCaption } from '@/ui/AgeCaption';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { ListRow } from '@/ui/lists/ListRow';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { canOfferCourierForRequest, type Delivery, feeOf } from '../delivery';
import { DeliveryCard } from '../DeliveryCard';
import type { DeliveryAgent } from './board';
import type { Dispatch } from './useDispatch';

interface DispatchCardProps {
  request: Delivery;
  /** Those who are online. */
  agents: DeliveryAgent[];
  dispatch: Dispatch;
}

export function DispatchCard({ request, agents, dispatch }: DispatchCardProps) {
  const { id, contactPhone } = request;
  const [isChoosing, setChoosing] = useState(false);
  const choose = () => {
    haptic.light();
    setChoosing(true);
  };
  return (
    <DeliveryCard
      delivery={request}
      emoji="📦"
      meta={dots(`Fee: ${feeOf(request)}`, contactPhone && `📞\u00A0${contactPhone}`)}
      aside={<AgeCaption since={request.createdAt} />}
    >
      {isChoosing &&
        agents.map((agent) => (
          <ListRow
            key={agent.id}
            left={<Avatar name={agent.name} size={36} />}
            title={agent.name}
            subtitle={`${agent.activeLoad} active`}
            right={
              <Button
                label={dispatch.isAssigning(id) ? 'Assigning...' : 'Assign'}
                accessibilityLabel={`Assign to ${agent.name}`}
                size="sm"
                fullWidth={false}
                disabled={dispatch.isBusy(id)}
                onPress={() => dispatch.assign(request, agent)}
              />
            }
          />
        ))}
      {isChoosing && !agents.length && (
        <Caption center text="No online agents. Toggle agent availability first or dispatch via Fez." />
      )}
      <SmallButtons
        disabled={dispatch.isBusy(id)}
        buttons={[
          !isChoosing && { label: 'Assign agent', onPress: choose },
          !isChoosing &&
            canOfferCourierForRequest(request) && {
              label: dispatch.isHandingOff(id) ? 'Dispatching…' : '🚚 Fez',
              variant: 'outline',
              onPress: () => dispatch.handOff(request),
            },
        ]}
      />
    </DeliveryCard>
  );
}
