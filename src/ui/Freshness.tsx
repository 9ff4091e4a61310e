import { useNetworkState } from '@/core/data/useNetworkState';
import type { ReadResult } from '@/core/data/useReading';

import { OfflineBanner } from './OfflineBanner';
import { StaleBadge } from './StaleBadge';

interface FreshnessProps {
  of: ReadResult<unknown>;
  /** What the banner says without a network. */
  offline?: string;
  /** There is something on show that could be old; whenever anything is held, unless given. */
  isShown?: boolean;
}

/** Above what the device has kept: that the network is away, and how old that is. Nothing while all is well. */
export function Freshness({ of: read, offline, isShown }: FreshnessProps) {
  const { online } = useNetworkState();
  return (
    <>
      <OfflineBanner offline={!online} reconnecting={read.loading} message={offline} />
      {(isShown ?? read.data != null) && (!online || read.stale) && (
        <StaleBadge lastUpdatedAt={read.updatedAt} stale={read.stale} offline={!online} />
      )}
    </>
  );
}
