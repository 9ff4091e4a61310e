import { type Fact, Facts } from '@/ui/Facts';
import { Text } from '@/ui/Text';

import type { InventoryItem } from './item';
import type { Store } from './store';

/** What each sheet about one item is given. Each is mounted for one opening. */
export interface ItemSheetProps {
  item: InventoryItem;
  store: Store;
  refresh: () => Promise<void>;
  onClose: () => void;
}

export const ItemFacts = ({ item, facts }: { item: InventoryItem; facts: Fact[] }) => (
  <>
    <Text strong>{item.name}</Text>
    <Facts facts={facts} />
  </>
);
