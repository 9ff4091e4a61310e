/** Nothing until the list is in: a 0 would be taken for a count. */
export const countWhere = <Row>(rows: Row[] | undefined, counts: (row: Row) => unknown): number | undefined =>
  rows?.filter(counts).length;
