import { Input, type InputProps } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { SmallButtons } from '@/ui/SmallButtons';
import { Stack } from '@/ui/Stack';

interface PeriodRowProps {
  start: InputProps;
  end: InputProps;
  /** What a screen reader hears after "Remove". */
  removes?: string;
  onRemove?: () => void;
}

/** From when to when, as typed. */
export const PeriodRow = ({ start, end, removes, onRemove }: PeriodRowProps) => (
  <Row gap="none">
    <Stack grow>
      <Row equal={80}>
        <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...start} />
        <Input keyboardType="numbers-and-punctuation" autoCorrect={false} {...end} />
      </Row>
    </Stack>
    <SmallButtons
      buttons={[
        !!onRemove && {
          label: 'Remove',
          accessibilityLabel: `Remove ${removes}`,
          variant: 'dangerGhost',
          onPress: onRemove,
        },
      ]}
    />
  </Row>
);
