import { useStore } from 'zustand';

import type { OrderRow } from '../orders/orders';
import type { Draft } from '../workspace/draft';
import { namedRows } from './prescription';
import { BLANK, isTakenUp, useWritten } from './written';

/** What was proposed or written for this visit, and not sent. */
export function useUnsentPrescription(id: string, draft: Draft, listed: OrderRow[]) {
  const proposed = useStore(draft, ({ medications }) => medications) ?? [];
  const [written, write] = useWritten(id);
  const names = unlisted([...proposed.filter((one) => !isTakenUp(written, one)), ...namedRows(written.rows)], listed);
  return {
    names: [...new Set(names.map(({ name }) => name.trim()))],
    drop: () => {
      write(BLANK);
      draft.setState({ medications: undefined });
    },
  };
}

/** One that got no answer may be listed all the same. */
export const unlisted = <Medication extends { name: string }>(medications: Medication[], listed: OrderRow[]) =>
  medications.filter(({ name }) => !listed.some(({ items }) => items.some((item) => item.name === name.trim())));
