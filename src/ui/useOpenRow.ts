import { useState } from 'react';

/**
 * The row whose sheet is open, as the list has it now. After a write without an answer the sheet thus shows what has
 * become of it, and closes when it has left the list: nobody refunds or collects a second time.
 */
export function useOpenRow<Row extends { id: string }>(rows: readonly Row[] | undefined) {
  const [id, open] = useState<string>();
  const row = rows?.find((one) => one.id === id);
  if (id !== undefined && !row) open(undefined);
  return { row, open, close: () => open(undefined) };
}
