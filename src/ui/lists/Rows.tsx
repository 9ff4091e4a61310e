import { Children, isValidElement, type ReactNode } from 'react';

import { Row } from '../Row';
import { Place, Places } from './Place';

interface RowsProps {
  /** Each with its `key`. */
  children: ReactNode;
  /** Side by side, where there are that many points for each. */
  equal?: number;
}

/** Rows with steps of their own that are drawn without a list: each stands in its `Place`. */
export function Rows({ children, equal }: RowsProps) {
  const rows = Children.toArray(children);
  const placed = rows.map((row, at) => (
    <Place key={isValidElement(row) ? row.key : at} at={at}>
      {row}
    </Place>
  ));
  return (
    <Places names={rows.map((row) => isValidElement(row) && row.key)}>
      {equal ? (
        <Row equal={equal} gap="md">
          {placed}
        </Row>
      ) : (
        placed
      )}
    </Places>
  );
}
