import { fireEvent, render, screen } from '@testing-library/react-native';

import { Button, type ButtonProps } from './Button';
import { begin } from './sending/underWay';
import { Stack } from './Stack';

const press = jest.fn();
beforeEach(() => {
  jest.useFakeTimers({ now: 0 });
  press.mockClear();
});

const Buttons = ({ labels, ...button }: ButtonProps & { labels: string[] }) => (
  <Stack>
    {labels.map((label) => (
      <Button key={label} {...button} label={label} onPress={() => press(label)} />
    ))}
  </Stack>
);

/** A finger on that spot, so many milliseconds after the start. */
const tap = (name: string, timestamp: number, [pageX, pageY] = [100, 300]) =>
  fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: { pageX, pageY, timestamp } });

test('a double tap is one press, whatever its first half has brought under the finger', () => {
  render(<Buttons labels={['Print', 'Next patient']} />);
  tap('Print', 0);
  tap('Print', 150, [110, 290]);
  screen.rerender(<Buttons labels={['Discharge']} />);
  tap('Discharge', 300, [95, 310]);
  expect(press.mock.calls).toEqual([['Print']]);
  tap('Discharge', 700);
  expect(press.mock.calls).toEqual([['Print'], ['Discharge']]);
});

test('who taps for impatience doesn’t press what a late answer has just brought under the finger', () => {
  render(<Buttons labels={['Picked up']} />);
  tap('Picked up', 0);
  const end = begin('delivery', 'move');
  jest.setSystemTime(1200);
  end();
  screen.rerender(<Buttons labels={['In transit', 'Call']} />);
  jest.setSystemTime(1300);
  tap('In transit', 1300);
  expect(press.mock.calls).toEqual([['Picked up']]);
  tap('Call', 1350, [100, 400]);
  jest.setSystemTime(1700);
  tap('In transit', 1700);
  expect(press.mock.calls).toEqual([['Picked up'], ['Call'], ['In transit']]);
});

test('a key that is pressed twice sends once, and goes through all the same where nothing is sent', () => {
  render(<Buttons labels={['Older', 'Print']} />);
  const enter = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  enter('Older');
  enter('Older');
  expect(press).toHaveBeenCalledTimes(2);
  press.mockImplementationOnce(() => begin('slip', 'print')());
  enter('Print');
  enter('Print');
  expect(press).toHaveBeenCalledTimes(3);
});

test('neither another spot nor what is made to be pressed again and again is held up', () => {
  const vitals = ['Pulse', 'Temperature', 'Weight'];
  render(<Buttons labels={vitals} />);
  vitals.forEach((name, place) => tap(name, 90 * place, [100, 300 + 28 * place]));
  expect(press).toHaveBeenCalledTimes(3);

  screen.rerender(<Buttons labels={['More tablets']} repeats />);
  for (const at of [1000, 1090, 1180]) tap('More tablets', at);
  expect(press).toHaveBeenCalledTimes(6);
});
