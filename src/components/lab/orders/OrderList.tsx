import type { ReactNode } from 'react';

import type { LabOrder } from '@/core/rules/labOrder';
import { ListScreen, type ListScreenProps } from '@/ui/ListScreen';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { useIsWide } from '@/ui/useCentred';

type OrderListProps = Pick<ListScreenProps<unknown>, 'state' | 'ListHeaderComponent' | 'ListFooterComponent'> & {
  orders: LabOrder[];
  card: (order: LabOrder) => ReactNode;
};

/** A screen of orders: one in a line on a phone, two on a tablet. */
export function OrderList({ orders, card, ...list }: OrderListProps) {
  const perLine = useIsWide() ? 2 : 1;
  return (
    <ListScreen
      {...list}
      back={false}
      data={orders.flatMap((order, place) => (place % perLine ? [] : [{ order, beside: orders[place + 1] }]))}
      keyExtractor={({ order }, place) => order.id || String(place)}
      renderItem={({ item: { order, beside } }) =>
        perLine === 1 ? (
          card(order)
        ) : (
          <Row gap="md" align="start">
            <Stack grow>{card(order)}</Stack>
            <Stack grow>{beside && card(beside)}</Stack>
          </Row>
        )
      }
    />
  );
}
