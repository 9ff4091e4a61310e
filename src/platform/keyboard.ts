import { Keyboard, type KeyboardEvent } from 'react-native';

export type KeyboardState = {
  visible: boolean;
  height: number;
  /** The keyboard's top edge on the screen, where the device tells it. */
  screenY?: number;
  /** How long the keyboard moves, in milliseconds, and along which curve. */
  duration?: number;
  easing?: string;
};

export const dismissKeyboard = (): void => Keyboard.dismiss();

/** Tells whenever the keyboard has appeared or gone. */
export function onKeyboardChange(tell: (keyboard: KeyboardState) => void): () => void {
  const told = (visible: boolean) => (event?: Partial<KeyboardEvent>) => {
    const { height = 0, screenY = 0 } = (visible && event?.endCoordinates) || {};
    tell({
      visible,
      height: Math.max(0, height || 0),
      screenY: Number.isFinite(screenY) && screenY > 0 ? screenY : undefined,
      duration: event?.duration,
      easing: event?.easing,
    });
  };
  const listeners = [
    Keyboard.addListener('keyboardDidShow', told(true)),
    Keyboard.addListener('keyboardDidHide', told(false)),
  ];
  return () => listeners.forEach((listener) => listener.remove());
}

/** Dragging the content of a form hides the keyboard. */
export const keyboardDismissMode: 'on-drag' | 'none' = 'on-drag';
