import { Button, type ButtonProps } from './Button';
import { Row } from './Row';

export type SmallButton = Pick<ButtonProps, 'onPress' | 'variant' | 'loading' | 'disabled' | 'accessibilityLabel'> & {
  label: string;
};

/** `variant` and `disabled` hold for every button that doesn't say otherwise. */
type SmallButtonsProps = Pick<ButtonProps, 'variant' | 'disabled'> & { buttons: readonly (SmallButton | false)[] };

/** What can be done with a card, in a row that wraps. Without a button it takes no room. */
export function SmallButtons({ buttons, ...all }: SmallButtonsProps) {
  const offered = buttons.filter((button) => button !== false);
  if (!offered.length) return null;
  return (
    <Row wrap>
      {offered.map((button) => (
        <Button key={button.label} {...all} {...button} size="sm" fullWidth={false} />
      ))}
    </Row>
  );
}
