import { Input, type InputProps } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';

/** From when to when, as typed. */
export const PeriodRow = ({ start, end }: { start: InputProps; end: InputProps }) => (
  <Row equal={80}>
    <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...start} />
    <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...end} />
  </Row>
);
