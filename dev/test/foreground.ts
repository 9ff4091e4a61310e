import { act } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

/** Lets the tests of a file move the app between the front and the background. Each begins in front. */
export function playForeground(): (isInFront: boolean) => Promise<void> {
  const listeners = new Set<(state: AppStateStatus) => void>();
  beforeEach(() => {
    AppState.currentState = 'active';
    jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
      listeners.add(listener);
      return { remove: () => void listeners.delete(listener) };
    });
  });
  return (isInFront) =>
    act(async () => {
      AppState.currentState = isInFront ? 'active' : 'background';
      listeners.forEach((tell) => tell(AppState.currentState));
    });
}
