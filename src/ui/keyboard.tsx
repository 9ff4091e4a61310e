import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  KeyboardAvoidingView,
  type KeyboardAvoidingViewProps,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import { dismissKeyboard, keyboardDismissMode, type KeyboardState, onKeyboardChange } from '@/platform/keyboard';
import { Pressable } from './Pressable';

export { dismissKeyboard };

/** For every scroll view that holds inputs: a tap on a button while the keyboard is up presses the button. */
export const keyboardScrollProps = { keyboardShouldPersistTaps: 'handled', keyboardDismissMode } as const;

/**
 * What puts a "Done" above a keyboard that has no such key. Android's has one, so here it comes to nothing: the sibling
 * apps' screens name it all the same.
 */
export const KEYBOARD_ACCESSORY_ID = 'quenmara.keyboard.done';
export const keyboardDoneProps = {};
export const KeyboardDoneBar = () => null;

type KeyboardAvoiderProps = KeyboardAvoidingViewProps & {
  offset?: number;
  behaviorAndroid?: KeyboardAvoidingViewProps['behavior'];
};

/** Keeps its content above the keyboard. By "height" it would go on with its first height when a tablet is turned. */
export const KeyboardAvoider = ({ offset = 0, behaviorAndroid = 'padding', style, ...rest }: KeyboardAvoiderProps) => (
  <KeyboardAvoidingView
    behavior={behaviorAndroid}
    keyboardVerticalOffset={offset}
    style={[{ flex: 1 }, style]}
    {...rest}
  />
);

type AreaProps = { children?: ReactNode; style?: StyleProp<ViewStyle> };

/** A tap beside the inputs hides the keyboard. */
export const KeyboardDismissArea = (props: AreaProps) => (
  <Pressable accessible={false} tabIndex={-1} onPress={dismissKeyboard} {...props} />
);

export function useKeyboardState(): KeyboardState {
  const [keyboard, setKeyboard] = useState<KeyboardState>({ visible: false, height: 0 });
  useEffect(() => onKeyboardChange(setKeyboard), []);
  return keyboard;
}

export const useKeyboardVisible = () => useKeyboardState().visible;

/** Ends a chat's messages and composer exactly at the keyboard's top edge, wherever on the screen the chat stands. */
export function ChatKeyboardContainer({
  children,
  extraBottomInset = 0,
  style,
}: AreaProps & { extraBottomInset?: number }) {
  const keyboard = useKeyboardState();
  const { visible, height, screenY } = keyboard;
  const box = useRef<View>(null);
  const [padding, setPadding] = useState(0);

  // Layouts jitter by a point or two: the messages shouldn't.
  const apply = (next: number) => setPadding((now) => (Math.abs(next - now) <= 2 ? now : next));
  const measure = () => {
    if (!visible || !height || !screenY || !box.current) return apply(0);
    box.current.measureInWindow((_x, top, _width, tall) => {
      if (Number.isFinite(top) && tall > 0) apply(coveredByKeyboard(top + tall, keyboard, extraBottomInset));
    });
  };
  const remeasure = useEffectEvent(measure);
  useEffect(() => {
    remeasure();
    const frame = requestAnimationFrame(() => remeasure());
    return () => cancelAnimationFrame(frame);
  }, [visible, height, screenY, extraBottomInset]);

  return (
    <View ref={box} onLayout={measure} style={[{ flex: 1 }, style, { paddingBottom: padding }]}>
      {children}
    </View>
  );
}

/**
 * How much room a container that ends at `bottom` must leave for the keyboard. Only the keyboard's edge says so: its
 * height leaves out the system's bar, which it lies over.
 */
export const coveredByKeyboard = (bottom: number, { screenY = bottom }: KeyboardState, extra = 0): number =>
  Math.max(0, Math.round(bottom - screenY + extra));
