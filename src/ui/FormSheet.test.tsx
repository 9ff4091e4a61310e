import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';

import { Phone } from '../../dev/test/Phone';
import { Button } from './Button';
import { FormSheet } from './FormSheet';

type Props = Partial<ComponentProps<typeof FormSheet<'pulse', void>>>;

function Ward(props: Props) {
  const [visible, setVisible] = useState(true);
  return (
    <>
      <Button label="Open" onPress={() => setVisible(true)} />
      <FormSheet
        visible={visible}
        onClose={() => setVisible(false)}
        title="Vitals"
        fields={[{ name: 'pulse', label: 'Pulse' }]}
        submit="Save"
        send={async () => {}}
        {...props}
      />
    </>
  );
}

const press = (name: string) => act(async () => void fireEvent.press(screen.getByRole('button', { name })));
const type = (text: string) => fireEvent.changeText(screen.getByLabelText('Pulse'), text);
const typed = () => screen.queryByLabelText('Pulse')?.props.value;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  [{}, ''],
  [{ initial: { pulse: '60' } }, '60'],
  [{ keepsDraft: true }, '72'],
])('with %j, a form that was closed opens again with "%s"', async (props: Props, expected) => {
  render(<Ward {...props} />, { wrapper: Phone });
  type('72');
  await press('Cancel');
  await press('Open');
  expect(typed()).toBe(expected);
});

test('what was typed stays until it has been sent', async () => {
  const send = jest.fn().mockRejectedValueOnce(new Error('No signal')).mockResolvedValue(undefined);
  render(<Ward keepsDraft send={send} check={({ pulse }) => !pulse && 'Enter the pulse'} />, { wrapper: Phone });
  await press('Save');
  expect(send).not.toHaveBeenCalled();

  type('72');
  await press('Save');
  expect(typed()).toBe('72');
  await press('Save');
  expect(typed()).toBeUndefined();
  await press('Open');
  expect(typed()).toBe('');
});

test('a dead spot holds nobody for longer than 20 seconds, and its late answer leaves the next entry alone', async () => {
  const answers: (() => void)[] = [];
  const refresh = jest.fn();
  render(<Ward then={refresh} send={() => new Promise((done) => answers.push(done))} />, { wrapper: Phone });
  type('72');
  await press('Save');
  await press('Cancel');
  expect(typed()).toBe('72');

  act(() => jest.advanceTimersByTime(20_000));
  await press('Cancel');
  expect(typed()).toBeUndefined();

  await press('Open');
  type('80');
  await act(async () => answers[0]?.());
  expect(refresh).toHaveBeenCalledTimes(1);
  expect(typed()).toBe('80');
  await press('Save');
  expect(answers).toHaveLength(2);
});

test('a kept draft that is still on its way is not sent again from the next opening', async () => {
  const send = jest.fn(() => new Promise<void>(() => {}));
  render(<Ward keepsDraft closesWhileSending send={send} />, { wrapper: Phone });
  type('72');
  await press('Save');
  await press('Cancel');
  await press('Open');
  await press('Save');
  expect(send).toHaveBeenCalledTimes(1);
  type('80');
  await press('Save');
  expect(send).toHaveBeenCalledTimes(2);
});
