import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { Phone } from '../../../dev/test/Phone';
import { SmallButtons } from './SmallButtons';

test('a double tap on a step that then goes takes no other one that slides into its place', () => {
  jest.useFakeTimers();
  const take = jest.fn();
  const steps = (...names: string[]) => (
    <SmallButtons buttons={names.map((label) => ({ label, onPress: () => take(label) }))} />
  );
  const tap = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  render(steps('Start', 'Resolve'), { wrapper: Phone });
  tap('Start');
  screen.rerender(steps('Resolve'));
  tap('Resolve');
  expect(take.mock.calls).toEqual([['Start']]);
  act(() => jest.advanceTimersByTime(500));
  tap('Resolve');
  expect(take.mock.calls).toEqual([['Start'], ['Resolve']]);
});
