import { timeAgo } from '@/core/rules/time';
import { labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Remarks, type Remark } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';

import { amountText, INVOICE_LIMIT, type AddonInvoice } from './ledger';

const INVOICE_TONES = { paid: 'success', overdue: 'danger', sent: 'warning', void: 'neutral' } as const;
const MOST_LINES = 6;

const dunningRemark = (state: string): Remark =>
  ['suspended', 'overdue'].includes(state) ? { text: titleCase(state), tone: 'danger' } : titleCase(state);

export function InvoiceCards({ invoices }: { invoices: AddonInvoice[] }) {
  const now = useNow(60_000);
  return (
    <>
      <Row equal={340} gap="md">
        {invoices.map(({ id, facility, caption, total, status, dunningState, lines, due, paidAt, createdAt }) => (
          <Card key={id} gap="sm">
            <CardHead title={facility} caption={caption}>
              <Text strong>{amountText(total)}</Text>
              <StatusBadge label={titleCase(status)} tone={labelOf(INVOICE_TONES, status, 'info' as const)} />
            </CardHead>
            <Facts facts={lines.slice(0, MOST_LINES).map(({ name, amount }) => [name, amountText(amount)])} />
            <Caption text={lines.length > MOST_LINES && `+${lines.length - MOST_LINES} more on the web dashboard`} />
            <Remarks
              of={[
                dunningState !== status && dunningRemark(dunningState),
                due && `Due ${due}`,
                paidAt ? `Paid ${timeAgo(paidAt, now)}` : createdAt && `Raised ${timeAgo(createdAt, now)}`,
              ]}
            />
          </Card>
        ))}
      </Row>
      <Caption
        center
        text={
          invoices.length >= INVOICE_LIMIT && `Showing the ${INVOICE_LIMIT} most recent invoices the server returned.`
        }
      />
    </>
  );
}
