import type { ReactNode } from 'react';

import { getErrorMessage } from '@/core/api/errors';
import { useNetworkState } from '@/core/data/useNetworkState';
import type { ReadResult } from '@/core/data/useReading';
import { LoadingList } from '@/ui/lists/LoadingList';
import { Notice } from '@/ui/Notice';

import { TrainingError } from './notices';

export interface TrainingReadWords {
  /** Over a failure that leaves nothing to show. */
  title: string;
  /** Said of a failure that has no words of its own. */
  fail: string;
  /** Said in their place without a network. */
  offline?: string;
  /** Above the phone's copy, when reading it again has failed. */
  savedCopy?: string;
}

interface TrainingReadProps<Data> {
  of: Pick<ReadResult<Data | null>, 'data' | 'loading' | 'error' | 'stale' | 'refresh'>;
  words: TrainingReadWords;
  skeletons: number;
  children: (data: Data) => ReactNode;
}

/** The academy's `RecordState`: what the phone has kept is shown whatever the server says now. */
export function TrainingRead<Data>({ of: read, words, skeletons, children }: TrainingReadProps<Data>) {
  const { online } = useNetworkState();
  const { data, loading, error, stale, refresh } = read;
  if (data) {
    return (
      <>
        {stale && error && !!words.savedCopy && <Notice tone="warning" text={words.savedCopy} />}
        {children(data)}
      </>
    );
  }
  if (loading) return <LoadingList count={skeletons} />;
  const message = (!online && words.offline) || getErrorMessage(error, words.fail);
  return <TrainingError title={words.title} message={message} onRetry={refresh} />;
}
