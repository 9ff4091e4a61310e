import { router } from 'expo-router';

import { useCreditPolicy } from '@/components/shared/credit/useCreditPolicy';
import { naira } from '@/core/rules/money';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { share } from '@/ui/share';
import { StatusBadge } from '@/ui/StatusBadge';
import { toast } from '@/ui/toast';

import { isSettled } from '../order/radiologyOrder';
import type { OrderDesk } from '../order/useOrderDesk';
import { useRadiologyRights } from '../order/useRadiologyRights';
import { PaymentSheet } from './PaymentSheet';

export function PaymentCard({ desk }: { desk: OrderDesk }) {
  const may = useRadiologyRights();
  const { totalCost, amountPaid, balance, paymentStatus, payments, hasDebtor, sharedBillUrl } = desk.order;
  const policy = useCreditPolicy(desk.centerId);
  return (
    <Card gap="sm">
      <CardHead title="Payment & Credit" isHeading>
        <StatusBadge status={paymentStatus ?? 'pending'} />
      </CardHead>
      <Caption
        text={dots(
          totalCost === undefined ? 'No cost recorded' : `Total ${naira(totalCost)}`,
          amountPaid !== undefined && `Paid ${naira(amountPaid)}`,
          balance > 0 && `Balance due ${naira(balance)}`,
        )}
      />
      {payments.map((line, place) => (
        <Caption key={place} text={line} />
      ))}
      <SmallButtons
        variant="outline"
        buttons={[
          may('examine') &&
            !isSettled(paymentStatus) && {
              label: 'Record Payment / Pay-Later',
              variant: 'primary',
              onPress: () => desk.open('payment'),
            },
          hasDebtor && { label: 'Open Credit Book (AR)', onPress: () => router.push('/facility/credit-book') },
          !!sharedBillUrl && { label: 'Share Bill Link', onPress: () => shareBill(sharedBillUrl) },
        ]}
      />
      {desk.sheet === 'payment' && <PaymentSheet desk={desk} policy={policy} />}
    </Card>
  );
}

const shareBill = (url: string) =>
  share({ message: `Pay radiology bill: ${url}`, url }).catch(() => toast.error('Could not share the bill link'));
