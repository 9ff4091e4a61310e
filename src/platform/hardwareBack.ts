import { BackHandler } from 'react-native';

/** Asks on every press of the device's back button; the newest asker first. True: dealt with, go no further. */
export function onHardwareBack(ask: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', ask);
  return () => subscription.remove();
}

/** Until it is ended, the device's way back leads nowhere. */
export const blockBack = (): (() => void) => onHardwareBack(() => true);
