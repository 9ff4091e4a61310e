import { router } from 'expo-router';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { useLabOrders } from '@/core/data/useLabOrders';
import { isAwaitingValidation, isCollectable, isPayable, isReleased, type LabOrder } from '@/core/rules/lab/labOrder';
import { useFacilityId } from '@/core/session/useFacilityId';
import type { ButtonVariant } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Pressable } from '@/ui/Pressable';
import { PressScale } from '@/ui/PressScale';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';
import { useIsWide } from '@/ui/useCentred';

import { readBackOffer } from '../console/ConsoleCard';
import { LabGate1Badge } from '../orders/LabGate1Badge';
import { OrderSummary } from '../orders/OrderSummary';
import { stepForGate, tabStepForMatch } from '../orders/stepForMatch';
import { useLabRole } from '../orders/useLabRole';
import { useLabSheets, type LabStep, type OpenStep } from '../orders/useLabSheets';
import { useSeedCatalog } from '../orders/useSeedCatalog';
import { BenchTools } from '../specimens/BenchTools';
import { drawLabel, QueuedTube, type QueuedTubeProps } from '../specimens/QueuedTube';
import { TubeChip } from '../specimens/TubePanel';
import { shortList, tilesOf } from './landing';

const EMPTY = { emoji: '🔬', title: 'No lab orders', description: 'Incoming lab orders will appear here.' };

const openBoard = () => router.push('/lab/incoming');

/** The laboratory's home: its figures, and the orders that wait for the person who looks. */
export function LabTab() {
  const labId = useFacilityId();
  const role = useLabRole();
  const { isAdmin, isFrontDesk, isBench, isDeskOrAdmin } = role;
  const poll = useLabOrders(labId, { interval: 30_000, eager: true });
  const { open, openClaim, collections, sheets, dueOf, tubes } = useLabSheets(labId, poll);
  const seedCatalog = useSeedCatalog(labId);
  const orders = poll.data ?? [];
  const limit = useIsWide() ? 12 : 10;

  const openMatch = (order: LabOrder) => {
    const step = tabStepForMatch(order, role);
    return step ? open(step, order) : openBoard();
  };

  const header = (
    <Stack gap="sm" bottom="sm">
      <Stack gap="none">
        <WorkHeader
          context={isFrontDesk ? 'Laboratory Front Desk' : isAdmin ? 'Laboratory Admin' : 'Laboratory'}
          live={!!poll.data && !poll.stale}
          liveLabel={isFrontDesk ? 'front desk & handout queue' : 'incoming orders'}
        />
        <Tiles tiles={tilesOf(poll.error ? poll.data : orders, role)} />
      </Stack>
      {!!labId && (
        <>
          <SmallButtons
            oneLine
            variant="outline"
            buttons={[
              { label: isFrontDesk ? 'Front Desk Board' : 'Full Workbench', variant: 'primary', onPress: openBoard },
              { label: 'Claim Transfer PIN', onPress: openClaim },
              { label: 'Care Station', onPress: () => router.push('/care-station') },
              isBench && { label: 'Referrals', onPress: () => router.push('/referral-marketplace') },
              isDeskOrAdmin && { label: 'Assist Patient', onPress: () => router.push('/patient-assist') },
              isDeskOrAdmin && { label: 'Verify Patient', onPress: () => router.push('/patient-verify') },
              isAdmin && {
                label: 'Site Console',
                variant: 'secondary',
                onPress: () => router.push('/(tabs)/facility-console'),
              },
              isAdmin && seedCatalog,
            ]}
          />
          <BenchTools labId={labId} orders={orders} collections={collections} onOpenOrder={openMatch} />
        </>
      )}
    </Stack>
  );
  const footer = (
    <Stack top="md">
      <Card onPress={openBoard}>
        <Row between>
          <Text variant="label" grow>
            {isFrontDesk ? 'Open full front-desk & handout board' : 'View all orders'}
          </Text>
          <Text tone="primary" aria-hidden>
            ›
          </Text>
        </Row>
      </Card>
    </Stack>
  );
  return (
    <>
      <PairedList
        initialNumToRender={limit}
        ListHeaderComponent={header}
        ListFooterComponent={orders.length > 0 ? footer : null}
        keyExtractor={({ id }) => id}
        data={shortList(orders, role, limit, dueOf)}
        state={{ of: poll, empty: EMPTY, idle: !labId && EMPTY }}
        renderItem={({ item }) => (
          <HomeCard
            order={item}
            due={dueOf(item)}
            queuedTube={tubes.queuedFor(item)}
            tubeRefusal={tubes.refusalOf(item)}
            onOpen={open}
          />
        )}
      />
      {sheets}
    </>
  );
}

interface HomeCardProps extends QueuedTubeProps {
  order: LabOrder;
  due: number;
  onOpen: OpenStep;
}

function HomeCard({ order, due, onOpen, ...tube }: HomeCardProps) {
  const role = useLabRole();
  const { isBench, isDeskOrAdmin } = role;
  const gateStep = stepForGate(order, role);
  const opens = (step: LabStep, label: string, variant: ButtonVariant) => ({
    label,
    variant,
    onPress: () => onOpen(step, order),
  });
  const handout = order.isHandedOut ? 'Reprint / Handout' : 'Print & Handout';
  return (
    // A finger opens the board anywhere beside the buttons, a screen reader from the summary: a button can't hold others.
    <Pressable accessible={false} tabIndex={-1} onPress={openBoard}>
      <Card gap="sm">
        <PressScale to={0.99} onPress={openBoard}>
          <OrderSummary order={order} lead={order.orderNumber} />
        </PressScale>
        <QueuedTube {...tube} />
        <Row wrap>
          <LabGate1Badge order={order} onPressLocked={gateStep && (() => onOpen(gateStep, order))} />
          {!!order.tubeCode && <TubeChip code={order.tubeCode} />}
        </Row>
        <SmallButtons
          variant="outline"
          buttons={[
            isDeskOrAdmin && isPayable(order) && opens('payment', 'Collect Payment', 'primary'),
            isDeskOrAdmin && isReleased(order) && opens('handout', handout, 'secondary'),
            isBench && isCollectable(order) && opens('specimen', drawLabel(order, tube, 'Collect Sample'), 'outline'),
            isBench && isAwaitingValidation(order) && opens('release', 'MLSCN Sign-Off', 'primary'),
            isBench && (due > 0 || !!order.resultId) && opens(...readBackOffer(due)),
          ]}
        />
      </Card>
    </Pressable>
  );
}
