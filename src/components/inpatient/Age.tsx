import { timeAgo } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { useNow } from '@/ui/useNow';

/** How long ago, by its own clock: a row whose record doesn't change is not drawn again. */
export function Age({ at, before = '' }: { at: number | undefined; before?: string }) {
  const now = useNow(60_000);
  return <Caption text={at !== undefined && before + timeAgo(at, now)} />;
}
