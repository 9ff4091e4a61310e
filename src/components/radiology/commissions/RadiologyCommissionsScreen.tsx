import { router } from 'expo-router';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { text, type Loose } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { rowsOf } from '@/core/rules/answers';
import { naira } from '@/core/rules/money';
import { finiteNumber, round2, sumOf } from '@/core/rules/numbers';
import { formatDate } from '@/core/rules/time';
import { dots, firstStr } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { isSettled, orderHref } from '../order/radiologyOrder';

const EMPTY = {
  emoji: '₦',
  title: 'No referral commissions',
  description: 'Orders attributed to referring doctors will appear here.',
};

/** What the centre owes the doctors who refer to it. */
export function RadiologyCommissionsScreen() {
  const ledger = usePoll(loadCommissions, { interval: 60_000 });
  const lines = ledger.data ?? [];
  const paid = lines.filter(({ paymentStatus }) => isSettled(paymentStatus));
  return (
    <PairedList
      title="Referral Commissions"
      subtitle="Referring doctor attribution ledger"
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
      ListHeaderComponent={
        <Stack bottom="md">
          <Tiles
            tiles={[
              { label: 'Total Accrued', value: ledger.data && totalOf(lines), tone: 'primary' },
              { label: 'On Paid Orders', value: ledger.data && totalOf(paid), tone: 'neutral' },
            ]}
          />
        </Stack>
      }
      data={lines}
      keyExtractor={(_, place) => String(place)}
      state={{ of: ledger, empty: EMPTY }}
      renderItem={({ item }) => <CommissionCard line={item} />}
    />
  );
}

function CommissionCard({ line }: { line: RadiologyReferralCommission }) {
  const { orderId, rate } = line;
  return (
    <Card gap="xs" onPress={orderId ? () => router.push(orderHref(orderId)) : undefined}>
      <CardHead title={line.doctorName}>
        <StatusBadge status={line.paymentStatus} />
      </CardHead>
      <Caption text={line.caption} />
      <Row between>
        <Caption text={`Order: ${naira(line.totalCost)}${rate === null ? '' : ` (${rate}%)`}`} />
        <Text variant="bodyMedium" tone="primary" strong>
          {naira(line.amount)}
        </Text>
      </Row>
    </Card>
  );
}

type RadiologyReferralCommission = ReturnType<typeof readCommission>;

const totalOf = (lines: RadiologyReferralCommission[]) => naira(sumOf(lines.map(({ amount }) => amount)));

const loadCommissions = async () => rowsOf(await radiologyStaffApi.getReferralCommissions(), readCommission);

const readCommission = (line: Loose) => ({
  orderId: firstStr(line.orderId),
  doctorName: firstStr(line.doctorName) ?? 'Referring Doctor',
  caption: dots(firstStr(line.clinic), firstStr(line.radiologyOrderNumber, line.orderId), formatDate(line.createdAt)),
  paymentStatus: text(line.paymentStatus) ?? 'pending',
  totalCost: round2(line.totalCost),
  rate: finiteNumber(line.commissionRatePct),
  amount: round2(line.commissionAmountNgn),
});
