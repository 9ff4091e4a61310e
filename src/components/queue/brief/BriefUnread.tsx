import { Notice } from '@/ui/Notice';

/** An intake that could not be read may hold red flags: it must not look like none. */
export const BriefUnread = ({ onRetry }: { onRetry: () => unknown }) => (
  <Notice
    tone="warning"
    text="The intake brief could not be read."
    button={{ label: 'Try again', onPress: () => void onRetry() }}
  />
);
