import { Row } from './Row';
import { StatusBadge } from './StatusBadge';
import type { Tone } from './theme';

/** Small badges in a row, each only when it has something to say. */
export function Marks({ marks }: { marks: readonly [label: string | false | undefined, tone: Tone][] }) {
  if (!marks.some(([label]) => label)) return null;
  return (
    <Row wrap gap="xs">
      {marks.map(
        ([label, tone], place) => !!label && <StatusBadge key={place} label={label} tone={tone} dot={false} />,
      )}
    </Row>
  );
}
