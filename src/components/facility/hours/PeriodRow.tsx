import { Button } from '@/ui/Button';
import { Input, type InputProps } from '@/ui/Input';
import { Row } from '@/ui/Row';

interface PeriodRowProps {
  start: InputProps;
  end: InputProps;
  /** What a screen reader hears after "Remove". */
  removes?: string;
  onRemove?: () => void;
}

/** From when to when, as typed. */
export const PeriodRow = ({ start, end, removes, onRemove }: PeriodRowProps) => (
  <Row gap="xs">
    <Row equal={80} grow>
      <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...start} />
      <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...end} />
    </Row>
    {onRemove && (
      <Button
        label="Remove"
        accessibilityLabel={`Remove ${removes}`}
        variant="ghost"
        size="sm"
        fullWidth={false}
        onPress={onRemove}
      />
    )}
  </Row>
);
