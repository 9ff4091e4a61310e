import type { ReactNode } from 'react';

import { Button, type ButtonProps } from '../Button';
import { Row } from '../Row';
import { Strip } from '../Strip';
import { useSeen } from '../useSeen';

export type SmallButton = Pick<
  ButtonProps,
  'onPress' | 'variant' | 'loading' | 'disabled' | 'accessibilityLabel' | 'repeats'
> & { label: string };

/** `variant` and `disabled` hold for every button that doesn't say otherwise. */
type SmallButtonsProps = Pick<ButtonProps, 'variant' | 'disabled'> & {
  buttons: readonly (SmallButton | false)[];
  /** Scrolls sideways instead of wrapping. */
  oneLine?: boolean;
  /** At the end of the line. */
  end?: boolean;
  /** A badge before them, in the same line. */
  children?: ReactNode;
};

/**
 * What can be done with a card, in a row that wraps. Without a button it takes no room. When one gives way to the
 * next step, or slides into another's place, they take no touch for a moment: the finger was meant for the former.
 */
export function SmallButtons({ buttons, oneLine, end, children, ...all }: SmallButtonsProps) {
  const offered = buttons.filter((button) => button !== false);
  const labels = offered.map(({ label }) => label).join();
  const isSeen = useSeen(labels) === labels;
  if (!offered.length && !children) return null;
  const drawn = offered.map((button) => <Button key={button.label} {...all} {...button} size="sm" fullWidth={false} />);
  return oneLine ? (
    <Strip>{drawn}</Strip>
  ) : (
    <Row wrap shrink end={end} pointerEvents={isSeen ? 'auto' : 'none'}>
      {children}
      {drawn}
    </Row>
  );
}
