import type { ReactNode } from 'react';

import { WorkHeader, type WorkHeaderProps } from '@/components/shell/header/WorkHeader';
import type { ReadResult } from '@/core/data/useReading';
import type { ListStateOptions } from '@/ui/lists/ListState';
import { PairedList } from '@/ui/lists/PairedList';
import { Stack } from '@/ui/Stack';

interface EscalationListProps<Row> extends Pick<WorkHeaderProps, 'liveLabel' | 'stats'> {
  of: ReadResult<Row[]>;
  /** Between the header and the cards. */
  lead: ReactNode;
  state: Omit<ListStateOptions, 'of'>;
  renderItem: (row: { item: Row }) => ReactNode;
}

/** What a facility's worklist and the summary of all facilities have around their cards. */
export function EscalationList<Row extends { id: string }>(props: EscalationListProps<Row>) {
  const { of, liveLabel, stats, lead, state, renderItem } = props;
  return (
    <PairedList
      ListHeaderComponent={
        <Stack gap="none" bottom="md">
          <WorkHeader context="Escalations" live={!!of.data && !of.stale} liveLabel={liveLabel} stats={stats} />
          {lead}
        </Stack>
      }
      data={of.data ?? []}
      state={{ ...state, of, skeletons: 3 }}
      keyExtractor={({ id }) => id}
      renderItem={renderItem}
    />
  );
}
