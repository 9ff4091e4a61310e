import { formatDateTime, timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Divider } from '@/ui/Divider';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { naira, type PracticeLedgerEntry, type PracticeWithdrawal } from './earnings';

export function LedgerCard({ entry, currency }: { entry: PracticeLedgerEntry; currency: string }) {
  const { isCredit, amount, description, createdAt, fee, credited } = entry;
  const code = entry.currency ?? currency;
  const breakdown = dots(
    fee !== null && `Consultation ${naira(fee, code)}`,
    credited !== null && `credited ${naira(credited, code)}`,
  );
  return (
    <Card>
      <CardHead title={description} caption={formatDateTime(createdAt) || '—'}>
        <Text strong tone={isCredit ? 'success' : undefined}>
          {`${isCredit ? '+' : '−'}${naira(amount, code)}`}
        </Text>
      </CardHead>
      {!!breakdown && <Divider />}
      <Caption text={breakdown} />
    </Card>
  );
}

export function WithdrawalCard({ payout, currency }: { payout: PracticeWithdrawal; currency: string }) {
  const { amount, netAmount, lastFour, rejectionReason, walletDebited, status } = payout;
  const [requested, processed] = [timeAgo(payout.createdAt, useNow(60_000)), formatDateTime(payout.processedAt)];
  return (
    <Card gap="xs">
      <CardHead title={naira(amount, currency)} caption={`You receive ${naira(netAmount, currency)}`}>
        {!!status && <StatusBadge status={status} />}
      </CardHead>
      <Caption
        text={dots(
          lastFour && `••••${lastFour}`,
          requested && `requested ${requested}`,
          processed && `processed ${processed}`,
        )}
      />
      <Caption text={rejectionReason} tone="danger" />
      <Caption text={walletDebited && 'Already taken out of your wallet balance.'} />
    </Card>
  );
}
