import { AppState } from 'react-native';

export const isInForeground = (): boolean => AppState.currentState !== 'background';

/** Tells when the app comes to the front and when it leaves it. */
export function onForegroundChange(tell: (inForeground: boolean) => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => tell(state === 'active'));
  return () => subscription.remove();
}
