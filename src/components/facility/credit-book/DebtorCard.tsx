import { naira } from '@/core/rules/money';
import { formatDate } from '@/core/rules/time';
import { dots, inWords } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Field } from '@/ui/fields/Field';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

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
  const origin = inWords(dots(customerPhone, sourceType) + (facilityType && ` (${facilityType})`));
  return (
    <Card gap="sm">
      <CardHead title={debtor.customerName} caption={origin}>
        {isOpen ? (
          <StatusBadge label={debtor.agingBracket} tone={isLongOverdue(debtor) ? 'danger' : 'warning'} dot={false} />
        ) : (
          <StatusBadge label="Settled" tone="success" dot={false} />
        )}
      </CardHead>
      <Row wrap between gap="md">
        <Field label="Total Billed" value={naira(debtor.totalDebt)} />
        <Field label="Paid" value={naira(debtor.totalPaid)} tone="success" />
        <Field
          label="Outstanding"
          value={
            <Text strong tone={isOpen ? 'danger' : 'success'}>
              {naira(debtor.outstanding)}
            </Text>
          }
        />
      </Row>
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
