import { router } from 'expo-router';
import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { usePoll } from '@/core/data/usePoll';
import { useAuthStore } from '@/core/session/authStore';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { SearchBar } from '@/ui/fields/SearchBar';
import { PairedList } from '@/ui/lists/PairedList';
import { useRouteParams } from '@/ui/screens/useRouteParams';
import { SegmentedTabs } from '@/ui/SegmentedTabs';
import { useOpenRow } from '@/ui/sending/useOpenRow';
import { Stack } from '@/ui/Stack';
import { Subject } from '@/ui/Subject';

import { BillIntake } from '../bills/BillIntake';
import { AddItemSheet } from './AddItemSheet';
import { AdjustSheet } from './AdjustSheet';
import { InventoryRow, type StockTask } from './InventoryRow';
import { searchItems, type StockView } from './item';
import { ReorderSheet } from './ReorderSheet';
import { RestockSheet } from './RestockSheet';
import { storeOf } from './store';

/** The facility's stock: a pharmacy's medicines, a laboratory's reagents, anybody else's consumables. */
export function InventoryScreen() {
  const role = useAuthStore(({ user }) => user?.role);
  const facilityId = useFacilityId();
  const store = storeOf(role, facilityId);
  // In the address, so that a tile's link leads to its list whichever was looked at last.
  const { tab } = useRouteParams();
  const view = tab === 'low' || tab === 'expiring' ? tab : 'all';
  const stock = usePoll(() => store.load(view), { interval: 60_000, pollKey: `${facilityId}:${view}` });
  const [search, setSearch] = useState('');
  const { row: item, open, close } = useOpenRow(stock.data, LEFT_LIST);
  const [task, setTask] = useState<StockTask>('adjust');
  const [isAdding, setAdding] = useState(false);
  const { isLaboratory, mayAdd, mayBuy, mayRestock } = store;
  const add = isLaboratory ? '+ Add Reagent / Stock Item' : '+ Add Stock Item';
  const isSearching = search.trim() !== '';
  const sheet = { store, refresh: stock.refresh, onClose: close };

  const openTask = (id: string, which: StockTask) => {
    open(id);
    setTask(which);
  };
  return (
    <>
      <PairedList
        title={isLaboratory ? 'Reagents & Inventory' : 'Inventory'}
        headerRight={<HeaderActions />}
        gap={10}
        data={searchItems(stock.data ?? [], search)}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{
          of: stock,
          skeletons: 5,
          empty: {
            emoji: '📦',
            title: isLaboratory ? 'No reagents or consumables yet' : 'No items',
            description: isSearching ? 'No items match your search.' : isLaboratory ? LABORATORY_HINT : EMPTY_HINT,
            actionLabel: mayAdd && !isSearching ? add : undefined,
            onAction: () => setAdding(true),
          },
        }}
        renderItem={({ item: row }) => (
          <InventoryRow item={row} mayRestock={mayRestock} mayReorder={mayBuy} onOpen={openTask} />
        )}
        ListHeaderComponent={
          <Stack bottom="md">
            <SegmentedTabs options={VIEWS} value={view} onChange={(to) => router.setParams({ tab: to })} />
            <SearchBar placeholder="Search items or SKU" value={search} onChangeText={setSearch} />
            {mayBuy && !!facilityId && <BillIntake facilityId={facilityId} onImported={stock.refresh} />}
            {mayAdd && <Button label={add} variant="outline" size="sm" onPress={() => setAdding(true)} />}
          </Stack>
        }
      />
      <Subject name={item?.name}>
        {item && task === 'adjust' && <AdjustSheet {...sheet} item={item} onRestock={() => setTask('restock')} />}
        {item && task === 'restock' && <RestockSheet {...sheet} item={item} />}
        {item && task === 'reorder' && <ReorderSheet {...sheet} item={item} />}
      </Subject>
      {isAdding && <AddItemSheet {...sheet} onClose={() => setAdding(false)} />}
    </>
  );
}

const VIEWS: { value: StockView; label: string }[] = [
  { value: 'all', label: 'All' },
  { value: 'low', label: 'Low stock' },
  { value: 'expiring', label: 'Expiring' },
];

const LEFT_LIST = 'The stock of this item has changed, and it has left this list. Look for it under “All”.';

const LABORATORY_HINT = 'Track laboratory reagents, vacutainers, RDT kits, and expiry alerts here.';
const EMPTY_HINT = 'This inventory list is empty.';
