import type { ReactNode } from 'react';

import { WorkHeader, type WorkHeaderProps } from '@/components/shell/header/WorkHeader';
import { WebHandoffCard } from '@/components/shell/home/WebHandoffCard';
import type { ReadResult } from '@/core/data/useReading';
import type { EmptyStateProps } from '@/ui/EmptyState';
import { ListState } from '@/ui/lists/ListState';
import { RefusalBanner } from '@/ui/readNotices';
import { Screen } from '@/ui/screens/Screen';
import { SegmentedTabs, type SegmentedTabsProps } from '@/ui/SegmentedTabs';
import { Stack } from '@/ui/Stack';
import { type Tile, Tiles } from '@/ui/Tiles';

interface BackOfficeProps<Part extends string> extends Pick<WorkHeaderProps, 'context' | 'liveLabel' | 'stats'> {
  /** The read behind the header: it is live once that has answered. */
  main: ReadResult<unknown>;
  tiles: Tile[];
  /** The reads behind the tiles. Their refusal is told once: not beside that of the open part. */
  figures: ReadResult<unknown>[];
  parts: SegmentedTabsProps<Part>;
  open: { of: ReadResult<unknown>; isEmpty: boolean; empty: EmptyStateProps };
  /** What is done on the web dashboard. */
  onTheWeb: string;
  /** The open part's cards. */
  children: ReactNode;
}

/** What the platform's accountants, its people's and its systems' administrators read here, and change on the web. */
export function BackOffice<Part extends string>(props: BackOfficeProps<Part>) {
  const { main, tiles, figures, parts, open, onTheWeb, children, ...header } = props;
  const { of: shown } = open;
  const refusal = figures.map(({ accessError }) => accessError).find(Boolean) ?? null;
  return (
    <Screen scroll refreshing={shown.isRefreshing} onRefresh={shown.refresh}>
      <WorkHeader {...header} live={!!main.data && !main.stale} />
      <Stack>
        <Tiles tiles={tiles} />
        {!shown.accessError && (
          <RefusalBanner error={refusal} onRetry={() => Promise.all(figures.map(({ refresh }) => refresh()))} />
        )}
        <SegmentedTabs {...parts} />
        <ListState {...open}>{children}</ListState>
        <WebHandoffCard description={onTheWeb} />
      </Stack>
    </Screen>
  );
}
