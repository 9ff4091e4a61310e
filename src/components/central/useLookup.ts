import { useState } from 'react';

import { useLoad } from '@/core/data/useLoad';

/**
 * A search that waits for a press. Each press counts, so that the same can be asked again, and a former answer finds
 * nobody. `asked` is what `found` answers: nothing before the first press.
 */
export function useLookup<Query, Found>(find: (query: Query) => Promise<Found>, blank: NoInfer<Query>, fail: string) {
  const [{ query, presses }, setAsked] = useState<{ query: Query; presses: number }>({ query: blank, presses: 0 });
  const found = useLoad(presses ? String(presses) : null, () => find(query), { on: 'open', fail });
  const lookUp = (next: Query) => setAsked({ query: next, presses: presses + 1 });
  return { asked: presses ? query : undefined, found, lookUp };
}
