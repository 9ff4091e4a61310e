import { Button, type ButtonProps } from './Button';
import { Row } from './Row';
import { Strip } from './Strip';
import { useMovedUp } from './useTouchable';

export type SmallButton = Pick<ButtonProps, 'onPress' | 'variant' | 'loading' | 'disabled' | 'accessibilityLabel'> & {
  label: string;
};

/** `variant` and `disabled` hold for every button that doesn't say otherwise. */
type SmallButtonsProps = Pick<ButtonProps, 'variant' | 'disabled'> & {
  buttons: readonly (SmallButton | false)[];
  /** Scrolls sideways instead of wrapping. */
  oneLine?: boolean;
};

/**
 * What can be done with a card, in a row that wraps. Without a button it takes no room. When one goes, the next slides
 * under the finger: on a fast line the second half of a double tap would take that step, too.
 */
export function SmallButtons({ buttons, oneLine, ...all }: SmallButtonsProps) {
  const offered = buttons.filter((button) => button !== false);
  const isSliding = useMovedUp(Object.fromEntries(offered.map(({ label }, place) => [label, place])));
  if (!offered.length) return null;
  const drawn = offered.map((button) => <Button key={button.label} {...all} {...button} size="sm" fullWidth={false} />);
  return oneLine ? (
    <Strip>{drawn}</Strip>
  ) : (
    <Row wrap shrink pointerEvents={isSliding ? 'none' : 'auto'}>
      {drawn}
    </Row>
  );
}
