import { act, render, screen as shown } from '@testing-library/react-native';

import { settle, tap } from '../../../dev/test/sheet';
import { Phone } from '../../../dev/test/Phone';
import { part, screen } from './lazyScreen';
import { Text } from '../Text';

const Queue = () => <Text>The queue</Text>;

beforeEach(() => void jest.useFakeTimers());

test('a screen whose script was lost loads at the next try', async () => {
  const load = jest.fn(async () => Queue).mockRejectedValueOnce(new Error('Failed to load split bundle'));
  const Route = screen(load);
  render(<Route />, { wrapper: Phone });
  await tap('Try again');
  expect(shown.getByText('The queue')).toBeOnTheScreen();
  // Opened again, it is there at once.
  shown.unmount();
  render(<Route />, { wrapper: Phone });
  expect(shown.getByText('The queue')).toBeOnTheScreen();
  expect(load).toHaveBeenCalledTimes(2);
});

test('a layer over the screens comes by itself', async () => {
  const load = jest.fn(async () => Queue).mockRejectedValueOnce(new Error('Failed to load split bundle'));
  const Route = part(load, () => <Text>Not yet</Text>);
  render(<Route />, { wrapper: Phone });
  await settle();
  expect(shown.getByText('Not yet')).toBeOnTheScreen();
  act(() => jest.advanceTimersByTime(5_000));
  await settle();
  expect(shown.getByText('The queue')).toBeOnTheScreen();
});
