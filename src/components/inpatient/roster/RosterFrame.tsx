import type { ReactNode } from 'react';

import { WorkHeader, type WorkHeaderProps } from '@/components/shell/header/WorkHeader';
import type { ReadResult } from '@/core/data/useReading';
import { useFacilityId } from '@/core/session/useFacilityId';
import type { EmptyStateProps } from '@/ui/EmptyState';
import { PairedList } from '@/ui/lists/PairedList';
import { Stack } from '@/ui/Stack';

import { StaleNotice } from './StaleNotice';

/** What a tab adds to its roster. */
export interface RosterExtras {
  /** Between the header and the filters. */
  headerExtra?: ReactNode;
  onRefreshExtra?: () => unknown;
  /** Beside the list, with the way to read it again after a write. */
  sheets?: (refresh: () => Promise<void>) => ReactNode;
}

interface RosterFrameProps<Row> extends RosterExtras, Pick<WorkHeaderProps, 'context' | 'liveLabel' | 'stats'> {
  of: ReadResult<unknown>;
  rows: Row[];
  renderItem: (row: { item: Row }) => ReactNode;
  empty: EmptyStateProps;
  filters?: ReactNode;
}

const isHeading = (row: object) => 'title' in row;

/** What a unit's roster and the central review queue have around their rows. */
export function RosterFrame<Row extends { id: string }>(props: RosterFrameProps<Row>) {
  const { of, rows, renderItem, empty, context, liveLabel, stats, filters, headerExtra, onRefreshExtra, sheets } =
    props;
  const facilityId = useFacilityId();
  return (
    <>
      <PairedList
        data={rows}
        keyExtractor={({ id }) => id}
        spans={isHeading}
        renderItem={renderItem}
        onRefresh={() => void Promise.all([of.refresh(), onRefreshExtra?.()])}
        state={{
          of,
          empty,
          noFacility: !facilityId && 'The ward roster belongs to a facility. Ask an administrator to assign yours.',
          whenStale: 'nothing',
          whenRefused: rows.length ? 'banner' : 'replace',
        }}
        ListHeaderComponent={
          <Stack gap="none" bottom="md">
            <WorkHeader
              context={context}
              live={of.data !== undefined && !of.stale}
              liveLabel={liveLabel}
              stats={stats}
            />
            <Stack>
              {headerExtra}
              {filters}
              <StaleNotice of={of} name="roster" />
            </Stack>
          </Stack>
        }
      />
      {sheets?.(of.refresh)}
    </>
  );
}
