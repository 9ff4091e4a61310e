import type { ReadResult } from '@/core/data/useReading';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';

/** Stands where the choices will be, or says why they aren't there. */
export function OptionsState({ of: { loading, error, refresh } }: { of: ReadResult<unknown> }) {
  if (loading) return <LoadingList count={1} />;
  return error && <Notice tone="danger" text={error.message} button={{ label: 'Try again', onPress: refresh }} />;
}
