import { useState } from 'react';

import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { WebHandoffCard } from '@/components/shell/home/WebHandoffCard';
import { usePoll } from '@/core/data/usePoll';
import { ListState } from '@/ui/ListState';
import { RefusalBanner } from '@/ui/readNotices';
import { Screen } from '@/ui/Screen';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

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
    <Screen scroll refreshing={shown.isRefreshing} onRefresh={shown.refresh}>
      <WorkHeader
        context="Finance"
        live={!!overview.data && !overview.stale}
        liveLabel="ledger"
        stats={{ Outstanding: amountText(outstanding), Overdue: overdue }}
      />
      <Stack>
        <Tiles
          tiles={[
            { label: 'Paid', value: amountText(paid), tone: overview.data ? 'primary' : 'neutral' },
            { label: 'Outstanding', value: amountText(outstanding), tone: outstanding ? 'warning' : 'neutral' },
            { label: 'Overdue', value: overdue, alarm: 'danger' },
          ]}
        />
        {!shown.accessError && <RefusalBanner error={overview.accessError} onRetry={overview.refresh} />}
        <SegmentedTabs
          options={[
            { value: 'overview', label: 'Overview' },
            { value: 'invoices', label: 'Invoices', badge: invoices.data?.length },
            { value: 'signals', label: 'Signals' },
          ]}
          value={section}
          onChange={setSection}
        />
        <ListState of={shown} isEmpty={isEmpty} empty={EMPTY[section]}>
          {section === 'overview' && overview.data && <OverviewCards overview={overview.data} />}
          {section === 'invoices' && <InvoiceCards invoices={invoices.data ?? []} />}
          {section === 'signals' && <SignalCards signals={signals.data ?? []} />}
        </ListState>
        <WebHandoffCard description="Changing an invoice's status (sent, paid, overdue, void), revenue breakdowns by add-on and by facility, monthly revenue trends, billing configurations, contract financials and the billing audit trail are handled on the web dashboard." />
      </Stack>
    </Screen>
  );
}
