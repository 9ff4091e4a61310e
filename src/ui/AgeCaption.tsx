import { timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';

import { Caption } from './Caption';
import { useNow } from './useNow';

interface AgeCaptionProps {
  text?: string;
  /** What the age is of, as in "Vitals 5m ago". */
  of?: string;
  /** In epoch milliseconds. */
  since: number | undefined;
  numberOfLines?: number;
}

/** Small print that ends in an age. It keeps time itself: its row isn't drawn again while the record stays the same. */
export function AgeCaption({ text, of, since, numberOfLines }: AgeCaptionProps) {
  const age = timeAgo(since, useNow(60_000));
  return <Caption text={dots(text, of && age ? `${of} ${age}` : age)} numberOfLines={numberOfLines} />;
}
