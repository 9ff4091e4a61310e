import { useState } from 'react';

import { ChosenFacilityBanner } from '@/components/shell/facility-choice/FinanceFacilityChooser';
import { useLoad } from '@/core/data/useLoad';
import { naira } from '@/core/rules/money';
import { sumOf } from '@/core/rules/numbers';
import { matchesSearch } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { SearchBar } from '@/ui/fields/SearchBar';
import { PairedList } from '@/ui/lists/PairedList';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { PillTabs } from '@/ui/PillTabs';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';
import { Tiles } from '@/ui/Tiles';

import { MoneyScope, type MoneyProps } from '../money/MoneyScope';
import { DebtorCard } from './DebtorCard';
import { isLongOverdue, isOwing, loadDebtors, sendReminder, shareBillLink, type Debtor } from './debtors';
import { NewDebtorSheet } from './NewDebtorSheet';
import { RepaymentSheet } from './RepaymentSheet';

const COLLECTING_ROLES = [
  'rad_admin',
  'rad_technician',
  'lab_admin',
  'receptionist',
  'pharmacist',
  'pharmacy_admin',
  'hospital_admin',
  'clinic_admin',
  'cashier',
  'admin',
  'super_admin',
];

const BALANCES = [
  { value: 'open', label: 'Open balances' },
  { value: 'all', label: 'All (incl. settled)' },
];

const DEBTOR_SOURCE_FILTERS = [
  { value: '', label: 'All Sources' },
  { value: 'radiology_order', label: 'Radiology' },
  { value: 'lab_order', label: 'Lab' },
  { value: 'diagnostic_order', label: 'POCT' },
  { value: 'inpatient_bill', label: 'Inpatient' },
  { value: 'prescription', label: 'Pharmacy Rx' },
  { value: 'pos_sale', label: 'POS Sale' },
];

export const FacilityCreditBookScreen = () => (
  <MoneyScope title="Credit Book (AR)" subtitle="Central Pay-Later & Credit Accounts Receivable" body={CreditBook} />
);

function CreditBook({ facilityId, caps, choice, frame }: MoneyProps) {
  const mayCollect = useAuthStore(({ user }) => caps.fund || COLLECTING_ROLES.includes(user?.role ?? ''));
  const [balances, setBalances] = useState('open');
  const [source, setSource] = useState('');
  const [search, setSearch] = useState('');
  const onlyOpen = balances === 'open';
  const book = useLoad(`${balances} ${source}`, () => loadDebtors(facilityId, source, onlyOpen), {
    fail: 'Could not load facility credit book',
  });
  const [isAdding, setAdding] = useState(false);
  const { run } = useAction();
  const { refresh } = book;

  const owing = book.data?.filter(isOwing);
  const owed = owing && sumOf(owing.map(({ outstanding }) => outstanding));
  const shown = (onlyOpen ? owing : book.data)?.filter(
    (debtor) =>
      (!source || debtor.sourceType === source) &&
      matchesSearch(search, debtor.customerName, debtor.customerPhone, debtor.id),
  );
  const { row: collecting, open: collect, close } = useOpenRow(owing);
  const remind = (debtor: Debtor) =>
    run(`remind ${debtor.id}`, () => sendReminder(debtor, { facilityId, storeName: choice?.name }), {
      fail: 'Could not generate reminder slip',
    });
  const shareBill = (debtor: Debtor) =>
    run(`share ${debtor.id}`, () => shareBillLink(debtor), { fail: 'Could not share the bill link' });

  return (
    <>
      <PairedList
        {...frame}
        ListHeaderComponent={
          <Stack bottom="md">
            <ChosenFacilityBanner choice={choice} />
            <Tiles
              tiles={[
                { label: 'Outstanding AR', value: owing && naira(owed), tone: owed ? 'warning' : 'primary' },
                { label: 'Open Accounts', value: owing?.length, tone: 'neutral' },
                { label: '60+ Days', value: owing?.filter(isLongOverdue).length, alarm: 'danger' },
              ]}
            />
            <Row>
              <Stack grow>
                <SearchBar placeholder="Search customer, phone, or ID…" value={search} onChangeText={setSearch} />
              </Stack>
              <SmallButtons buttons={[mayCollect && { label: '+ Credit', onPress: () => setAdding(true) }]} />
            </Row>
            <PillTabs options={BALANCES} value={balances} onChange={setBalances} />
            <PillTabs options={DEBTOR_SOURCE_FILTERS} value={source} onChange={setSource} />
          </Stack>
        }
        data={shown ?? []}
        state={{
          of: book,
          skeletons: 3,
          whenStale: book.data?.length ? 'badge' : 'replace',
          empty: {
            emoji: '📒',
            title: 'No matching credit accounts',
            description: onlyOpen ? 'All pay-later balances for this filter are settled.' : 'No credit accounts found.',
          },
        }}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <DebtorCard debtor={item} mayCollect={mayCollect} onCollect={collect} onRemind={remind} onShare={shareBill} />
        )}
      />
      {collecting && (
        <RepaymentSheet
          key={collecting.id}
          facilityId={facilityId}
          debtor={collecting}
          refresh={refresh}
          onClose={close}
        />
      )}
      <NewDebtorSheet
        visible={isAdding}
        facilityId={facilityId}
        // Settled accounts and a filter change what is listed, not what was recorded.
        debtors={source ? undefined : owing}
        refresh={refresh}
        onClose={() => setAdding(false)}
      />
    </>
  );
}
