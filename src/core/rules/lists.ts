/** The same rows, with a change made to the one at that place. */
export const changedAt = <Row extends object>(rows: readonly Row[], place: number, change: Partial<Row>): Row[] =>
  rows.map((row, index) => (index === place ? { ...row, ...change } : row));
