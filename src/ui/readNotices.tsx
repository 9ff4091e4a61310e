/** What a screen says of a read beside the list that `ListState` stands in for. */
import { router, type Href } from 'expo-router';

import type { AccessErrorInfo } from '@/core/data/accessErrors';

import { AccessErrorState } from './AccessErrorState';
import { Notice } from './Notice';

interface RefusalBannerProps {
  error: AccessErrorInfo | null;
  onRetry?: () => unknown;
}

export const RefusalBanner = ({ error, onRetry }: RefusalBannerProps) => (
  // The server's refusal names the place where it can be put right.
  <AccessErrorState inline error={error} onAction={(href) => router.push(href as Href)} onRetry={onRetry} />
);

interface FailedPartProps {
  title: string;
  note: string;
  onRetry: () => unknown;
}

/** One of a screen's reads has failed, and the rest stands. */
export const FailedPart = ({ title, note, onRetry }: FailedPartProps) => (
  <Notice tone="danger" text={title} note={note} button={{ label: 'Retry', onPress: () => onRetry() }} />
);
