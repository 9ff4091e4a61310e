import { timeAgo } from '@/core/rules/time';
import { labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { amountText, INVOICE_LIMIT, type AccountingOverview, type AddonInvoice, type BillingSignal } from './ledger';

export const OverviewCards = ({ overview }: { overview: AccountingOverview }) => (
  <Row equal={300} gap="md">
    <Card gap="sm">
      <CardHead title="Invoices" />
      <Facts
        facts={[
          ['Total revenue', amountText(overview.revenue)],
          ['Paid', amountText(overview.paid), 'success'],
          ['Outstanding', amountText(overview.outstanding), 'warning'],
          ['Billed this month', amountText(overview.thisMonth)],
        ]}
      />
    </Card>
    <Card gap="sm">
      <CardHead title="Counts" />
      <Facts
        facts={[
          ['Invoices on file', overview.invoices ?? '—'],
          ['Overdue', overview.overdue ?? '—', overview.overdue ? 'danger' : undefined],
          ['Active billing configs', overview.configs ?? '—'],
        ]}
      />
      <Caption text="Figures as returned by the accounting ledger read. A dash means that figure has not loaded — it is not a zero." />
    </Card>
  </Row>
);

const INVOICE_TONES = { paid: 'success', overdue: 'danger', sent: 'warning', void: 'neutral' } as const;
const MOST_LINES = 6;

export const InvoiceCards = ({ invoices }: { invoices: AddonInvoice[] }) => (
  <>
    {invoices.map(({ id, facility, caption, total, status, dunningState, lines, due, paidAt, createdAt }) => (
      <Card key={id} gap="sm">
        <CardHead title={facility} caption={caption}>
          <Text strong>{amountText(total)}</Text>
          <StatusBadge label={titleCase(status)} tone={labelOf(INVOICE_TONES, status, 'info' as const)} />
        </CardHead>
        <Facts facts={lines.slice(0, MOST_LINES).map(({ name, amount }) => [name, amountText(amount)])} />
        <Caption text={lines.length > MOST_LINES && `+${lines.length - MOST_LINES} more on the web dashboard`} />
        <Row wrap gap="md">
          <Caption
            text={dunningState !== status && titleCase(dunningState)}
            tone={['suspended', 'overdue'].includes(dunningState) ? 'danger' : undefined}
          />
          <Caption text={due && `Due ${due}`} />
          <Caption text={paidAt ? `Paid ${timeAgo(paidAt)}` : !!createdAt && `Raised ${timeAgo(createdAt)}`} />
        </Row>
      </Card>
    ))}
    <Caption
      center
      text={
        invoices.length >= INVOICE_LIMIT && `Showing the ${INVOICE_LIMIT} most recent invoices the server returned.`
      }
    />
  </>
);

const RISK_TONES = { high: 'danger', critical: 'danger', medium: 'warning', elevated: 'warning' } as const;

export const SignalCards = ({ signals }: { signals: BillingSignal[] }) => (
  <>
    <Notice
      tone="info"
      text="Advisory, not a computed figure"
      note="These signals are written by the assistant from the ledger records. The ledger itself is authoritative — check any item against the invoice before acting on it."
    />
    {signals.map(({ id, title, date, risk, description, status }) => (
      <Card key={id} gap="sm">
        <CardHead title={title} caption={date}>
          {!!risk && (
            <StatusBadge label={titleCase(risk)} tone={labelOf(RISK_TONES, risk.toLowerCase(), 'info' as const)} />
          )}
        </CardHead>
        {!!description && <Text>{description}</Text>}
        <Caption text={status} />
      </Card>
    ))}
  </>
);
