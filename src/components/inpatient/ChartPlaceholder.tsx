import { ErrorView } from '@/ui/lists/ErrorView';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';

/** Stands where a chart will be: bars while it is on its way, else why it isn't. */
export const ChartPlaceholder = ({ failure, onRetry }: { failure?: string | false; onRetry: () => void }) =>
  failure ? (
    <ErrorView message={failure} onRetry={onRetry} />
  ) : (
    <Stack role="progressbar" aria-label="Loading">
      <Skeleton height={44} />
      <Skeleton height={140} />
      <Skeleton height={120} />
    </Stack>
  );
