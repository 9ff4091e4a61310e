import { useState } from 'react';

import { deliveryAdminApi, deliveryApi } from '@/core/api/endpoints/deliveries';
import { isRecord } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { firstStr, titleCase } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Column, Columns } from '@/ui/Columns';
import { haptic } from '@/ui/haptic';
import { RecordState } from '@/ui/lists/RecordState';
import { Notice } from '@/ui/Notice';
import { Screen } from '@/ui/screens/Screen';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { isRiderActive, readDelivery } from '../delivery';
import { HandoverSheet } from '../handover/HandoverSheet';
import { useRiderLocationTelemetry } from '../useRiderLocationTelemetry';
import { DetailsCard } from './DetailsCard';
import { ProofCard } from './ProofCard';
import { readEta, RouteCard } from './RouteCard';
import { SlipCard } from './SlipCard';
import { StatusCard } from './StatusCard';

/** One delivery: where it stands, where it is, what proves it, and its label. */
export function DeliveryDetailScreen() {
  const id = firstStr(useRouteParams().id) ?? '';
  return <DeliveryDetail key={id} id={id} />;
}

function DeliveryDetail({ id }: { id: string }) {
  const role = useAuthStore(({ user }) => user?.role);
  const read = usePoll(() => loadDelivery(id), WHILE_OPEN);
  const eta = usePoll(async () => readEta(await deliveryAdminApi.eta(id)), { ...WHILE_OPEN, enabled: !!id });
  const isCarrying = role === 'delivery_agent' && !!read.data && isRiderActive(read.data);
  const { lastCoords } = useRiderLocationTelemetry({ deliveryIds: isCarrying ? [id] : [] });
  const [isHandingOver, setHandingOver] = useState(false);
  const handOver = () => {
    haptic.light();
    setHandingOver(true);
  };
  return (
    <Screen
      scroll
      title={read.data && !read.error ? `Delivery ${titleCase(read.data.status ?? 'pending')}` : 'Delivery'}
      headerLeft={<BackNav />}
    >
      <RecordState
        of={read}
        skeletons={3}
        whenStale="error"
        fail="Could not load delivery"
        missing={{
          emoji: '🔍',
          title: 'Delivery not found',
          actionLabel: 'Try again',
          onAction: () => void read.refresh(),
        }}
      >
        {(delivery) => (
          <Columns>
            <Column>
              <StatusCard delivery={delivery} />
              <RouteCard delivery={delivery} here={lastCoords} isLive={!read.stale} eta={eta.data} />
            </Column>
            <Column>
              <DetailsCard delivery={delivery} />
              <ProofCard delivery={delivery} refresh={read.refresh} />
              {delivery.status !== 'cancelled' && <SlipCard slip={delivery.slip} />}
              {isCarrying && (
                <Notice
                  tone="primary"
                  text="Patient handover verification"
                  note="Ask the patient for their 5-digit delivery code when handing over the package."
                />
              )}
              {delivery.status === 'in_transit' && (isCarrying || !role) && (
                <Button label="Enter Patient OTP & Confirm" size="lg" onPress={handOver} />
              )}
            </Column>
          </Columns>
        )}
      </RecordState>
      {/* Outside it, so that one reading that fails at the patient's door takes neither code nor photo away. */}
      {isHandingOver && read.data?.status === 'in_transit' && (
        <HandoverSheet
          from="detail"
          delivery={read.data}
          position={lastCoords}
          refresh={read.refresh}
          onClose={() => setHandingOver(false)}
        />
      )}
    </Screen>
  );
}

const WHILE_OPEN = { interval: 10_000, focused: true };

async function loadDelivery(id: string) {
  const answer = id && (await deliveryApi.get(id));
  return isRecord(answer) ? { ...readDelivery(answer), id } : null;
}
