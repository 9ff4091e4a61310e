import { useState } from 'react';

import { formatDateTime, timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { haptic } from '@/ui/haptic';
import { ListRow } from '@/ui/ListRow';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SmallButtons } from '@/ui/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { canOfferCourierForActive, canOfferCourierForRequest, type Delivery, feeOf } from '../delivery';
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
  const now = useNow(60_000);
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
      aside={<Caption text={timeAgo(request.createdAt, now)} />}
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
                onPress={() => dispatch.assign(id, agent)}
              />
            }
          />
        ))}
      {isChoosing && !agents.length && (
        <Caption center text="No online agents. Toggle agent availability first or dispatch via the courier partner." />
      )}
      <SmallButtons
        disabled={dispatch.isBusy(id)}
        buttons={[
          !isChoosing && { label: 'Assign agent', onPress: choose },
          !isChoosing &&
            canOfferCourierForRequest(request) && {
              label: dispatch.isHandingOff(id) ? 'Dispatching…' : '🚚 Courier',
              variant: 'outline',
              onPress: () => dispatch.handOff(id),
            },
        ]}
      />
    </DeliveryCard>
  );
}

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

export function CompletedCard({ delivery }: { delivery: Delivery }) {
  const { proof, patientName, deliveredAt, createdAt } = delivery;
  const courier = courierOf(delivery);
  const more = (
    <>
      <Row wrap>
        {proof.otpVerified && <StatusBadge label="✓ OTP Verified" tone="success" dot={false} />}
        {!!proof.photoUrl && <StatusBadge label="📷 Proof Photo" tone="info" dot={false} />}
        {!!proof.signature && <StatusBadge label="✍ Signed" tone="neutral" dot={false} />}
        {!!courier && <StatusBadge label={courier} tone="info" dot={false} />}
      </Row>
      <Row wrap between>
        <Caption text={formatDateTime(proof.confirmedAt ?? deliveredAt) || timeAgo(createdAt)} />
        <Caption tone="primary" text="View Proof ›" />
      </Row>
    </>
  );
  return <DeliveryCard delivery={delivery} title={patientName} more={more} />;
}

export const Agents = ({ agents }: { agents: DeliveryAgent[] }) => (
  <Section title="Available Agents">
    <Card>
      {agents.map(({ id, name, online, activeLoad }) => (
        <ListRow
          key={id}
          left={<Avatar name={name} tone={online ? 'accent' : 'neutral'} />}
          title={name}
          subtitle={`${online ? '🟢 Online' : '⚫ Offline'} · ${activeLoad} active`}
          right={<StatusBadge label={online ? 'Available' : 'Offline'} tone={online ? 'success' : 'neutral'} />}
        />
      ))}
    </Card>
  </Section>
);

const courierOf = ({ courierOrderNo }: Delivery) => courierOrderNo && `🚚 Courier #${courierOrderNo}`;
