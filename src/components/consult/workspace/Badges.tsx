import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import type { Tone } from '@/ui/theme';

/** For a row that wraps. A text that is longer than the row wraps inside its badge. */
export const Badges = ({ texts, tone }: { texts: string[]; tone: Tone }) =>
  texts.map((text, place) => (
    <Row key={place} shrink>
      <StatusBadge label={text} tone={tone} dot={false} />
    </Row>
  ));
