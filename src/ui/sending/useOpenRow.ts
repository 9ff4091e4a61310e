import { useEffect, useEffectEvent, useState } from 'react';

import { toast } from '../toast';

/**
 * The row whose sheet is open, as the list has it now. After a write without an answer the sheet thus shows what has
 * become of it, and closes when it has left the list: nobody refunds or collects a second time. Where somebody types in
 * that sheet while the list is read by itself, `gone` says why it closes.
 */
export function useOpenRow<Row extends { id: string }>(rows: readonly Row[] | undefined, gone?: string) {
  const [id, open] = useState<string>();
  const [timesLeft, setTimesLeft] = useState(0);
  const row = rows?.find((one) => one.id === id);
  if (id !== undefined && !row) {
    open(undefined);
    // A list that isn't there, such as that of the next facility, says nothing about the row.
    if (rows) setTimesLeft(timesLeft + 1);
  }
  const tell = useEffectEvent(() => gone && toast.info(gone));
  useEffect(() => {
    if (timesLeft) tell();
  }, [timesLeft]);
  return { row, open, close: () => open(undefined) };
}
