import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { Row } from '@/ui/Row';

import { amountText, type AccountingOverview } from './ledger';

export const OverviewCards = ({ overview }: { overview: AccountingOverview }) => (
  <Row equal={300} gap="md">
    <Card title="Invoices">
      <Facts
        facts={[
          ['Total revenue', amountText(overview.revenue)],
          ['Paid', amountText(overview.paid), 'success'],
          ['Outstanding', amountText(overview.outstanding), 'warning'],
          ['Billed this month', amountText(overview.thisMonth)],
        ]}
      />
    </Card>
    <Card title="Counts">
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
