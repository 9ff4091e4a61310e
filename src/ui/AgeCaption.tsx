import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';

import { Caption } from './Caption';
import { useNow } from './useNow';

interface AgeCaptionProps {
  text: string;
  /** In epoch milliseconds. */
  since: number | undefined;
  numberOfLines?: number;
}

/** Small print that ends in an age. It keeps time itself: its row isn't drawn again while the record stays the same. */
export function AgeCaption({ text, since, numberOfLines }: AgeCaptionProps) {
  return <Caption text={dots(text, timeAgo(since, useNow(60_000)))} numberOfLines={numberOfLines} />;
}
