import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Modal, StyleSheet } from 'react-native';
import type { ReactTestInstance } from 'react-test-renderer';
import { Phone } from '../../../dev/test/Phone';
import { Button } from '../Button';
import { Sheet, type SheetProps } from './Sheet';
import { Subject } from '../Subject';
import { Text } from '../Text';
import { dismissToast, toast } from '../toast';
import { ToastProvider } from '../ToastProvider';

const show = (sheet: React.ReactNode) => render(<ToastProvider>{sheet}</ToastProvider>, { wrapper: Phone });
const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
const goBack = () => act(() => screen.UNSAFE_getByType(Modal).props.onRequestClose());
/** How far below its place the panel stands. */
const offsetOf = (inner: ReactTestInstance | null): unknown => {
  const { transform } = StyleSheet.flatten(inner?.props.style) ?? {};
  return transform ? transform[0].translateY : offsetOf(inner?.parent ?? null);
};

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  act(() => dismissToast());
  jest.useRealTimers();
});

function Owner({ agrees = true, onClose, ...sheet }: Partial<SheetProps> & { agrees?: boolean }) {
  const [visible, setVisible] = useState(true);
  const close = () => {
    onClose?.();
    if (agrees) setVisible(false);
  };
  return (
    <Sheet {...sheet} visible={visible} onClose={close}>
      <Text>Pulse</Text>
    </Sheet>
  );
}

test.each([
  ['a tap beside it', () => fireEvent.press(screen.getByRole('button', { name: 'Close' }))],
  ['the back button', goBack],
])('%s closes a sheet once its panel has gone', (_, close) => {
  const onClose = jest.fn();
  show(<Owner onClose={onClose} />);
  pass(1000);
  close();
  pass(1000);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Pulse')).toBeNull();
});

test('the second half of a double tap presses nothing in the sheet that the first has opened', () => {
  const send = jest.fn();
  show(
    <Sheet visible onClose={send}>
      <Button label="Clear backlogs" onPress={send} />
    </Sheet>,
  );
  const tap = () => fireEvent.press(screen.getByRole('button', { name: 'Clear backlogs' }));
  pass(400);
  tap();
  expect(send).not.toHaveBeenCalled();
  pass(100);
  tap();
  expect(send).toHaveBeenCalledTimes(1);
});

test('an owner who refuses to close gets the panel back, and can be asked again', () => {
  const onClose = jest.fn();
  show(<Owner agrees={false} onClose={onClose} />);
  for (const times of [1, 2]) {
    pass(2000);
    goBack();
    pass(2000);
    expect(onClose).toHaveBeenCalledTimes(times);
    expect(offsetOf(screen.getByText('Pulse'))).toBe(0);
  }
});

test('a locked sheet stays as it is, and its owner hears nothing', () => {
  const change = jest.fn();
  show(
    <Sheet visible locked onClose={change}>
      <Button label="250mg" onPress={change} />
    </Sheet>,
  );
  pass(1000);
  fireEvent.press(screen.getByRole('button', { name: '250mg' }));
  goBack();
  pass(1000);
  expect(change).not.toHaveBeenCalled();
  screen.getByText('250mg');
});

test('a newer toast replaces the one on show and stays for its own full time', () => {
  show(null);
  act(() => toast.success('Saved'));
  pass(3000);
  act(() => toast.error('Could not send'));
  expect(screen.queryByText('Saved')).toBeNull();
  pass(5400);
  screen.getByText('Could not send');
  pass(1000);
  expect(screen.queryByText('Could not send')).toBeNull();
});

test('an open sheet shows the toast in its own layer, the app behind it no longer', () => {
  show(<Owner />);
  act(() => toast.info('Bed 4 is free'));
  expect(screen.getAllByText('Bed 4 is free')).toHaveLength(1);
  expect(screen.UNSAFE_getByType(Modal).findAll(({ props }) => props.children === 'Bed 4 is free')).not.toHaveLength(0);
});

test('a sheet says whose record it covers', () => {
  show(
    <Subject name="Hadiza Usman" inSheets>
      <Owner title="Record vitals" />
    </Subject>,
  );
  screen.getByText('Hadiza Usman');
});
