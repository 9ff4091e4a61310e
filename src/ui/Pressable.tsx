import { type ComponentProps, useId } from 'react';
// eslint-disable-next-line no-restricted-imports -- this is the one that all others are made of
import { type GestureResponderEvent, Pressable as AnyPressable } from 'react-native';

import { notePress } from './presses';

export type PressableProps = ComponentProps<typeof AnyPressable> & {
  /** Made to be pressed again and again, as a stepper's plus is. */
  repeats?: boolean;
};

/** Whatever is pressed is one of these: a double tap is one press, on each of them. */
export function Pressable({ onPress, repeats, ...look }: PressableProps) {
  const control = useId();
  const press = (event: GestureResponderEvent) => {
    if (notePress({ control, words: look['aria-label'], repeats }, event)) onPress?.(event);
  };
  return <AnyPressable {...look} onPress={onPress && press} />;
}
