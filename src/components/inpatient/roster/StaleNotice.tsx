import type { ReadResult } from '@/core/data/useReading';
import { Notice } from '@/ui/Notice';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';

/** Says so when a list that the ward works from may be out of date. */
export const StaleNotice = ({ of, name }: { of: ReadResult<unknown>; name: 'roster' | 'worklist' }) =>
  of.data !== undefined &&
  !of.accessError &&
  (of.stale || !!of.error) && (
    <Stack gap="sm">
      <StaleBadge lastUpdatedAt={of.updatedAt} stale />
      {of.error && (
        <Notice
          tone="warning"
          text={`Refresh failed. Showing the last known ${name}; it may not be current.`}
          note={of.error.message}
          button={{ label: 'Retry', onPress: of.refresh }}
        />
      )}
    </Stack>
  );
