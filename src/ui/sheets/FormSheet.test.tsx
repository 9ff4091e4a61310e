import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';

import { Phone } from '../../../dev/test/Phone';
import { said } from '../../../dev/test/sheet';
import { touch } from '../../../dev/test/touch';
import { ApiError } from '@/core/api/errors';
import { netStatus } from '@/core/api/netStatus';
import { Attempt } from '@/core/api/unanswered';
import { Button } from '../Button';
import { FormSheet } from './FormSheet';

type Props = Partial<ComponentProps<typeof FormSheet<'pulse' | 'pin', void>>>;

const PULSE = { name: 'pulse', label: 'Pulse' } as const;
const PIN = { name: 'pin', label: 'PIN', secureTextEntry: true } as const;

let subject = 0;
beforeEach(() => {
  subject += 1;
  jest.useFakeTimers({ now: new Date(2026, 0, 5, 14, 5) });
});
afterEach(() => jest.useRealTimers());

function Ward(props: Props) {
  const [visible, setVisible] = useState(true);
  return (
    <>
      <Button label="Open" onPress={() => setVisible(true)} />
      <FormSheet
        visible={visible}
        title="Vitals"
        fields={[PULSE]}
        submit="Save"
        send={async () => {}}
        {...props}
        onClose={() => {
          setVisible(false);
          props.onClose?.();
        }}
      />
    </>
  );
}

const open = (props: Props) => render(<Ward {...props} />, { wrapper: Phone });
const press = (name: string) => touch(screen.getByRole('button', { name }));
const type = (text: string, label = 'Pulse') => fireEvent.changeText(screen.getByLabelText(label), text);
const typed = (label = 'Pulse') => screen.queryByLabelText(label)?.props.value;

/** What is sent waits until the test answers it. */
function line() {
  const waiting: ((failure?: Error) => void)[] = [];
  const send = jest.fn(
    () => new Promise<void>((done, fail) => waiting.push((failure) => (failure ? fail(failure) : done()))),
  );
  return { send, answer: (failure?: Error) => act(async () => waiting.shift()?.(failure)) };
}
const lost = () =>
  Object.assign(new ApiError(0, 'No answer came.'), { attempt: new Attempt('write', '/vitals', '', {}) });

test.each<[Props, number, string]>([
  [{}, 0, ''],
  [{ initial: { pulse: '60' } }, 0, '60'],
  [{ thing: 'bed' }, 0, ''],
  [{ readings: 'bed' }, 0, ''],
  [{ draft: 'bed' }, 60, '72'],
])('with %j, a form that was closed opens again after %d minutes with "%s"', async (props, minutes, expected) => {
  open(props);
  type('72');
  await press('Cancel');
  jest.setSystemTime(Date.now() + minutes * 60_000);
  await press('Open');
  expect(typed()).toBe(expected);
});

test('what is being sent is held still, and stays until it has been sent', async () => {
  const { send, answer } = line();
  open({ send, check: ({ pulse }) => !pulse && 'Enter the pulse' });
  await press('Save');
  expect(send).not.toHaveBeenCalled();

  type('72');
  await press('Save');
  await press('Cancel');
  type('80');
  expect(typed()).toBe('72');
  await answer(lost());
  expect(typed()).toBe('72');
  await press('Save');
  await answer();
  expect(typed()).toBeUndefined();
  await press('Open');
  expect(typed()).toBe('');
});

test('a draft that is on its way may be left, is not sent a second time, and is there again should it fail', async () => {
  const { send, answer } = line();
  const ward = open({ draft: `bed ${subject}`, send });
  type('72');
  await press('Save');
  ward.unmount();

  const again = open({ draft: `bed ${subject}`, send });
  await press('Save');
  type('80');
  expect(typed()).toBe('72');
  expect(send).toHaveBeenCalledTimes(1);
  await answer(lost());
  type('73');
  again.unmount();

  open({ draft: `bed ${subject}`, send });
  expect(typed()).toBe('73');
  await press('Save');
  await answer();
  await press('Open');
  expect(typed()).toBe('');
});

test('what a form took with it when its screen went is there again, and says so: the next one may be for somebody else', async () => {
  const form = { thing: `bed ${subject}`, initial: { pulse: '60' } };
  const ward = open(form);
  type('72');
  ward.unmount();
  open(form);
  expect(typed()).toBe('72');
  await press('Start over');
  expect([typed(), screen.queryByText('This was begun before')]).toEqual(['60', null]);
});

test('of a form that was closed, what may have arrived is there again as it was sent', async () => {
  const { send, answer } = line();
  open({ thing: `bed ${subject}`, send });
  type('72');
  await press('Save');
  await answer(lost());
  type('80');
  await press('Cancel');
  await press('Open');
  expect(typed()).toBe('72');
  await press('Save');
  await press('Cancel');
  await answer(new ApiError(400, 'Not a pulse'));
  await press('Open');
  expect(typed()).toBe('72');
});

test('a form that was closed while it was sent closes nothing more when the answer comes', async () => {
  const { send, answer } = line();
  const onClose = jest.fn();
  open({ thing: `bed ${subject}`, send, onClose });
  await press('Save');
  await press('Cancel');
  await answer();
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a form that was opened again while it was sent is blank once that has arrived, and calls nothing begun before', async () => {
  const { send, answer } = line();
  open({ thing: `bed ${subject}`, send });
  type('72');
  await press('Save');
  await press('Cancel');
  await press('Open');
  screen.getByText('This was begun before');
  await answer();
  expect([typed(), screen.queryByText('This was begun before')]).toEqual(['', null]);
});

test('a choice that is a habit stands there at the next opening, for as long as it is offered', async () => {
  const ward = (names: string[]): Props => ({
    fields: [{ ...PULSE, options: names.map((name) => ({ value: name, label: name })), habit: true }],
    initial: { pulse: 'Wrist' },
  });
  const screenOf = open({ ...ward(['Wrist', 'Neck']), title: `Pulse ${subject}` });
  await press('Neck');
  await press('Cancel');
  await press('Open');
  screen.getByRole('button', { name: 'Neck', selected: true });
  screenOf.rerender(<Ward {...ward(['Wrist'])} title={`Pulse ${subject}`} />);
  screen.getByRole('button', { name: 'Wrist', selected: true });
});

test('a secret is gone with its sheet', async () => {
  open({ draft: `bed ${subject}`, fields: [PULSE, PIN] });
  type('72');
  type('2468', 'PIN');
  await press('Cancel');
  await press('Open');
  expect([typed(), typed('PIN')]).toEqual(['72', '']);
});

test('a reading without an answer stands apart with its time, and goes along with no later one', async () => {
  const { send, answer } = line();
  open({ readings: `bed ${subject}`, send, offline: 'You are offline: nothing was sent.' });
  type('72');
  await press('Save');
  await answer(lost());
  expect(typed()).toBe('');
  screen.getByText('Taken at 2:05 PM');
  screen.getByText(/^Pulse: 72\./);

  type('80');
  act(() => netStatus.set(false));
  await press('Save');
  expect(said()).toBe('You are offline: nothing was sent.');
  act(() => netStatus.set(true));
  await press('Save');
  await answer();
  await press('Open');
  act(() => netStatus.set(false));
  await press('Send');
  act(() => netStatus.set(true));
  await answer();
  expect(send.mock.calls.map(([values]: unknown[]) => values)).toMatchObject([
    { pulse: '72' },
    { pulse: '80' },
    { pulse: '72' },
  ]);
  expect(screen.queryByText(/^Taken at/)).toBeNull();
});

test('a late answer to one reading leaves the next one that is being typed', async () => {
  const { send, answer } = line();
  open({ readings: `bed ${subject}`, send });
  type('72');
  await press('Save');
  await press('Cancel');
  await press('Open');
  type('80');
  await answer();
  expect(typed()).toBe('80');
});

test.each([
  ['was not read yet', undefined, 1, '72'],
  ['did not show it yet', 1, 2, undefined],
])('a lost draft when the list %s has arrived once there is one more', async (_, before, after, expected) => {
  const { send, answer } = line();
  const at = (time: string, count?: number): Props => ({
    draft: `bed ${subject}`,
    fields: [PULSE, { ...PIN, secureTextEntry: false }],
    initial: { pin: time },
    seen: () => count,
    send,
  });
  const desk = open(at('14:05', before));
  type('72');
  await press('Save');
  await press('Cancel');
  await answer(lost());
  desk.rerender(<Ward {...at('14:20', before)} />);
  await press('Open');
  desk.rerender(<Ward {...at('14:20', after)} />);
  expect(typed()).toBe(expected);
  if (typed()) return;
  await press('Open');
  expect(typed()).toBe('');
});

test('once a lost entry has arrived, the form opens for the next one', async () => {
  const { send, answer } = line();
  const list = (count: number): Props => ({ thing: `bed ${subject}`, seen: () => count, send });
  const desk = open(list(1));
  type('72');
  await press('Save');
  await answer(lost());
  await press('Cancel');
  desk.rerender(<Ward {...list(2)} />);
  await press('Open');
  expect(typed()).toBe('');
  expect(screen.queryByText('This was begun before')).toBeNull();
});

test.each([
  [1, 0],
  [5, 1],
])('%d minutes after a reading without an answer, an equal one leaves %d waiting', async (minutes, waiting) => {
  const { send, answer } = line();
  open({ readings: `bed ${subject}`, send });
  type('72');
  await press('Save');
  await answer(lost());
  jest.setSystemTime(Date.now() + minutes * 60_000);
  type('72');
  await press('Save');
  await answer();
  await press('Open');
  expect(screen.queryAllByText(/^Taken at/)).toHaveLength(waiting);
});

test('of two equal readings that wait, one is sent at a time: the server would take them for the same', async () => {
  const { send, answer } = line();
  open({ readings: `bed ${subject}`, send });
  for (const minutes of [5, 10]) {
    type('72');
    await press('Save');
    await answer(lost());
    jest.setSystemTime(Date.now() + minutes * 60_000);
  }
  for (const button of screen.getAllByRole('button', { name: 'Send' })) await touch(button);
  expect(send).toHaveBeenCalledTimes(3);
});
