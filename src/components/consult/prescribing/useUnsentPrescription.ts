import { useStore } from 'zustand';

import type { OrderRow } from '../orders/orders';
import type { Draft } from '../workspace/draft';
import { namedRows } from './prescription';
import { BLANK, isTakenUp, useWritten } from './written';

/** What was proposed or written for this visit, and not sent. */
export function useUnsentPrescription(id: string, draft: Draft, listed: OrderRow[]) {
  const proposed = useStore(draft, ({ medications }) => medications) ?? [];
  const [written, write] = useWritten(id);
  // One that got no answer may be listed all the same.
  const isListed = (name: string) => listed.some(({ items }) => items.some((item) => item.name === name.trim()));
  const names = [...proposed.filter((one) => !isTakenUp(written, one)), ...namedRows(written.rows)].filter(
    ({ name }) => !isListed(name),
  );
  return {
    names: [...new Set(names.map(({ name }) => name.trim()))],
    drop: () => {
      write(BLANK);
      draft.setState({ medications: undefined });
    },
  };
}
