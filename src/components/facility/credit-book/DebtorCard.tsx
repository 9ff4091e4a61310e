import { naira } from '@/core/rules/money';
import { formatDate } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { SmallButtons } from '@/ui/SmallButtons';
import { StatusBadge } from '@/ui/StatusBadge';

import { isLongOverdue, isOwing, type Debtor } from './debtors';

interface DebtorCardProps {
  debtor: Debtor;
  mayCollect: boolean;
  onCollect: (id: string) => void;
  onRemind: (debtor: Debtor) => void;
  onShare: (debtor: Debtor) => void;
}

export function DebtorCard({ debtor, mayCollect, onCollect, onRemind, onShare }: DebtorCardProps) {
  const { customerPhone, sourceType, facilityType, fee, dueDate, items } = debtor;
  const isOpen = isOwing(debtor);
  const origin = `${dots(customerPhone, sourceType)}${facilityType && ` (${facilityType})`}`.replaceAll('_', ' ');
  return (
    <Card gap="sm">
      <CardHead title={debtor.customerName} caption={origin}>
        {isOpen ? (
          <StatusBadge label={debtor.agingBracket} tone={isLongOverdue(debtor) ? 'danger' : 'warning'} dot={false} />
        ) : (
          <StatusBadge label="Settled" tone="success" dot={false} />
        )}
      </CardHead>
      <Facts
        facts={[
          ['Total Billed', naira(debtor.totalDebt)],
          ['Paid', naira(debtor.totalPaid), 'success'],
          ['Outstanding', naira(debtor.outstanding), isOpen ? 'danger' : 'success'],
        ]}
      />
      <Caption text={fee && `${fee.principal} · ${fee.line} (flat · ₦0 Quenmara fee)`} />
      <Caption text={!!dueDate && `Due: ${formatDate(dueDate)}`} />
      <Caption text={items && `Items: ${items}`} numberOfLines={2} />
      {isOpen && (
        <SmallButtons
          buttons={[
            mayCollect && { label: 'Collect Repayment', onPress: () => onCollect(debtor.id) },
            mayCollect && { label: 'WhatsApp Reminder', variant: 'outline', onPress: () => onRemind(debtor) },
            !!debtor.sharedBillUrl && { label: 'Share Bill Link', variant: 'ghost', onPress: () => onShare(debtor) },
          ]}
        />
      )}
    </Card>
  );
}
