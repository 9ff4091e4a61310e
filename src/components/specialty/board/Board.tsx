import type { ReactElement, ReactNode } from 'react';

import { WorkHeader, type WorkHeaderProps } from '@/components/shell/header/WorkHeader';
import { WebHandoffCard, type WebHandoffCardProps } from '@/components/shell/home/WebHandoffCard';
import type { ReadResult } from '@/core/data/useReading';
import { useFacilityId } from '@/core/session/useFacilityId';
import type { EmptyStateProps } from '@/ui/EmptyState';
import { PairedList } from '@/ui/lists/PairedList';
import { RefusalBanner } from '@/ui/readNotices';
import { SegmentedTabs, type SegmentedTabsProps } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { type Tile, Tiles } from '@/ui/Tiles';

/** What a board lists, or one of its tabs does. */
export interface BoardList {
  of: ReadResult<unknown>;
  /** Each with a key. */
  cards: ReactElement[] | undefined;
  empty: EmptyStateProps;
  /** Above the cards, for who may see the list. */
  lead?: ReactNode;
}

interface BoardProps<Tab extends string> extends Pick<WorkHeaderProps, 'context' | 'liveLabel' | 'stats'> {
  /** The read behind the header: the board is live once it has answered. */
  main: ReadResult<unknown>;
  /** That read is a summary that every tab leans on: a pull reads it too, and its refusal is said on every tab. */
  isSummary?: boolean;
  metrics: Tile[];
  tabs?: SegmentedTabsProps<Tab>;
  list: BoardList;
  skeletons?: number;
  /** A refusal stands above the cards that are still held, not in their place. */
  keepsCards?: boolean;
  /** What is scoped to a facility, with its verb: "Blood stock is". */
  scoped: string;
  footer?: ReactNode;
  handoff: WebHandoffCardProps;
}

/** A service's day at one facility: its figures, its list, and the way to what is done on the web. */
export function Board<Tab extends string>(props: BoardProps<Tab>) {
  const { context, liveLabel, main, stats, metrics, tabs, list, skeletons = 4, scoped, footer, handoff } = props;
  const facilityId = useFacilityId();
  const summary = props.isSummary && list.of !== main ? main : undefined;
  return (
    <PairedList
      edges={['top']}
      data={list.cards ?? []}
      keyExtractor={(card) => String(card.key)}
      spans={({ type }) => type === Across}
      renderItem={({ item }) => item}
      onRefresh={facilityId ? () => void Promise.all([list.of.refresh(), summary?.refresh()]) : () => {}}
      state={{
        of: list.of,
        empty: list.empty,
        skeletons,
        whenRefused: props.keepsCards ? 'banner' : 'replace',
        noFacility: !facilityId && `${scoped} scoped to a facility. Ask an administrator to assign yours.`,
      }}
      ListHeaderComponent={
        <Stack gap="none" bottom="md">
          <WorkHeader
            context={context}
            live={main.data !== undefined && !main.stale}
            liveLabel={liveLabel}
            stats={stats}
          />
          <Stack>
            <Tiles tiles={metrics} />
            {summary && <RefusalBanner error={summary.accessError} onRetry={summary.refresh} />}
            {tabs && <SegmentedTabs {...tabs} />}
            {!!facilityId && !list.of.accessError && list.lead}
          </Stack>
        </Stack>
      }
      ListFooterComponent={
        <Stack top="lg">
          {footer}
          <WebHandoffCard {...handoff} />
        </Stack>
      }
    />
  );
}

/** Among a list's cards, what has a tablet's whole width: a summary, or the heading of the cards that follow. */
export const Across = ({ heading, children }: { heading?: string; children?: ReactNode }) => (
  <Stack>
    {children}
    {!!heading && (
      <Text variant="label" muted role="heading" aria-level={2}>
        {heading}
      </Text>
    )}
  </Stack>
);
