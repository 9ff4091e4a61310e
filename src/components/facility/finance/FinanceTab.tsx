import { useState } from 'react';

import { usePoll } from '@/core/data/usePoll';

import { BackOffice } from '../BackOffice';
import { InvoiceCards } from './InvoiceCards';
import { amountText, loadInvoices, loadOverview, loadSignals } from './ledger';
import { OverviewCards } from './OverviewCards';
import { SignalCards } from './SignalCards';

const EMPTY = {
  overview: {
    emoji: '📊',
    title: 'No ledger summary returned',
    description: 'The accounting overview appears here once it loads.',
  },
  invoices: {
    emoji: '🧾',
    title: 'No invoices returned',
    description: 'Add-on invoices appear here, most recent first.',
  },
  signals: {
    emoji: '📉',
    title: 'No signals raised',
    description: 'Advisory notes about billing patterns appear here when the assistant finds any.',
  },
};

/** The add-on ledger, to be read: changes are made on the web dashboard. */
export function FinanceTab() {
  const [section, setSection] = useState<keyof typeof EMPTY>('overview');
  const overview = usePoll(loadOverview, { interval: 120_000 });
  const invoices = usePoll(loadInvoices, { interval: 120_000 });
  const signals = usePoll(loadSignals, { interval: 300_000, enabled: section === 'signals' });
  const shown = { overview, invoices, signals }[section];
  const isEmpty = Array.isArray(shown.data) ? !shown.data.length : !shown.data;
  const { paid, outstanding, overdue } = overview.data ?? {};

  return (
    <BackOffice
      context="Finance"
      liveLabel="ledger"
      main={overview}
      stats={{ Outstanding: amountText(outstanding), Overdue: overdue }}
      figures={[overview]}
      tiles={[
        { label: 'Paid', value: amountText(paid), tone: overview.data ? 'primary' : 'neutral' },
        { label: 'Outstanding', value: amountText(outstanding), tone: outstanding ? 'warning' : 'neutral' },
        { label: 'Overdue', value: overdue, alarm: 'danger' },
      ]}
      parts={{
        options: [
          { value: 'overview', label: 'Overview' },
          { value: 'invoices', label: 'Invoices', badge: invoices.data?.length },
          { value: 'signals', label: 'Signals' },
        ],
        value: section,
        onChange: setSection,
      }}
      open={{ of: shown, isEmpty, empty: EMPTY[section] }}
      onTheWeb="Changing an invoice's status (sent, paid, overdue, void), revenue breakdowns by add-on and by facility, monthly revenue trends, billing configurations, contract financials and the billing audit trail are handled on the web dashboard."
    >
      {section === 'overview' && overview.data && <OverviewCards overview={overview.data} />}
      {section === 'invoices' && <InvoiceCards invoices={invoices.data ?? []} />}
      {section === 'signals' && <SignalCards signals={signals.data ?? []} />}
    </BackOffice>
  );
}
