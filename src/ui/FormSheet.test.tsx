import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';

import { Phone } from '../../dev/test/Phone';
import { touch } from '../../dev/test/touch';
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

const press = (name: string) => touch(screen.getByRole('button', { name }));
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

test('a form that is being sent stays as it is, whatever is pressed or typed, until its request has ended', async () => {
  const answers: ((failure?: Error) => void)[] = [];
  const send = () => new Promise<void>((done, fail) => answers.push((failure) => (failure ? fail(failure) : done())));
  render(<Ward send={send} />, { wrapper: Phone });
  type('72');
  await press('Save');
  await press('Cancel');
  type('80');
  expect(typed()).toBe('72');

  await act(async () => answers[0]?.(new Error('No signal')));
  expect(typed()).toBe('72');
  await press('Save');
  await act(async () => answers[1]?.());
  expect(typed()).toBeUndefined();
});

test('what was closed while it was being sent is there again when that has failed, and only then', async () => {
  const answers: ((failure?: Error) => void)[] = [];
  const send = () => new Promise<void>((done, fail) => answers.push((failure) => (failure ? fail(failure) : done())));
  render(<Ward closesWhileSending send={send} />, { wrapper: Phone });
  for (const [place, failure, expected] of [
    [0, new Error('No signal'), '72'],
    [1, undefined, ''],
  ] as const) {
    type('72');
    await press('Save');
    await press('Cancel');
    await act(async () => answers[place]?.(failure));
    await press('Open');
    expect(typed()).toBe(expected);
  }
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

test('what was typed in a sheet that is gone is there again when it could not be sent, and not once it was closed', async () => {
  let fail = () => {};
  const send = () => new Promise<void>((_, refuse) => (fail = () => refuse(new Error('No signal'))));
  const open = () => render(<Ward draft="bed 7" closesWhileSending send={send} />, { wrapper: Phone });
  const { unmount } = open();
  type('72');
  await press('Save');
  unmount();
  await act(async () => fail());

  const again = open();
  expect(typed()).toBe('72');
  await press('Cancel');
  again.unmount();
  open();
  expect(typed()).toBe('');
});
