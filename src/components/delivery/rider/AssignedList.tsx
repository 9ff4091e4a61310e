import type { ReadResult } from '@/core/data/useReading';
import type { ListScreenProps } from '@/ui/lists/ListScreen';
import { PairedList } from '@/ui/lists/PairedList';

import type { Delivery } from '../delivery';

interface AssignedListProps extends Omit<ListScreenProps<Delivery>, 'data' | 'state' | 'keyExtractor'> {
  assigned: ReadResult<Delivery[]>;
  empty: { title: string; description: string };
}

/** The rider's jobs, as the home and the working screen both list them. */
export const AssignedList = ({ assigned, empty, ...screen }: AssignedListProps) => (
  <PairedList
    {...screen}
    data={assigned.data ?? []}
    keyExtractor={({ id }, place) => id || String(place)}
    state={{ of: assigned, skeletons: 3, empty: { emoji: '🛵', ...empty } }}
  />
);
