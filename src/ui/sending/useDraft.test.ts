import { act, renderHook } from '@testing-library/react-native';
import { createElement, Fragment, type PropsWithChildren } from 'react';

import { ApiError } from '@/core/api/errors';
import { useAuthStore } from '@/core/session/authStore';

import { toast } from '../toast';
import { useDraft, useSheetDraft, withoutSent } from './useDraft';

test('a draft waits for its writer, under its own subject, and for nobody else', () => {
  const chat = (subject: string) => renderHook(() => useDraft(subject, '')).result;
  const [ada, bola] = [chat('ada'), chat('bola')];
  act(() => ada.current[1]('Take two'));
  act(() => ada.current[1]((now) => `${now} now`));
  expect([chat('ada').current[0], bola.current[0]]).toEqual(['Take two now', '']);

  act(() => useAuthStore.setState({ user: { id: 'next-doctor' } }));
  expect(chat('ada').current[0]).toBe('');
});

test('a field that empties since its text has arrived without an answer says so', async () => {
  let listed = 0;
  const tell = jest.spyOn(toast, 'info');
  const { result, rerender } = renderHook(() => useDraft('note', 'Seen', () => listed));
  await act(() => result.current[2](() => Promise.reject(new ApiError(0, 'No answer came.'))).catch(() => {}));
  expect(tell).not.toHaveBeenCalled();
  listed = 1;
  rerender({});
  expect(tell).toHaveBeenCalledWith('The first try has arrived after all.');
});

test('once a change was sent, the text of the record stands there as it is by then', async () => {
  const { result, rerender } = renderHook(({ time }: { time: string }) => useDraft('moved visit', time), {
    initialProps: { time: '09:00' },
  });
  act(() => result.current[1]('14:00'));
  await act(() => result.current[2](async () => {}));
  rerender({ time: '14:00' });
  expect(result.current[0]).toBe('14:00');
});

test('a sheet that is closed gives up what was typed, but not what may have arrived, nor what is only drawn anew', async () => {
  let key = 0;
  const wrapper = ({ children }: PropsWithChildren) => createElement(Fragment, { key }, children);
  const sheet = () =>
    renderHook(({ blank }: { blank: string }) => useSheetDraft('order', blank), {
      initialProps: { blank: '' },
      wrapper,
    });
  const close = (opened: ReturnType<typeof sheet>) => act(async () => opened.unmount());

  const first = sheet();
  act(() => first.result.current[1]('HIV test'));
  key += 1;
  await act(async () => first.rerender({ blank: '' }));
  expect(first.result.current[0]).toBe('HIV test');
  await close(first);

  const next = sheet();
  next.rerender({ blank: 'Usual' });
  expect(next.result.current[0]).toBe('Usual');
  act(() => next.result.current[1]('Malaria test'));
  await act(() => next.result.current[2](() => Promise.reject(new ApiError(0, 'No answer'))).catch(() => {}));
  act(() => next.result.current[1]('Malaria and typhoid'));
  await close(next);
  const last = sheet();
  expect(last.result.current[0]).toBe('Malaria test');
  // The answer to the second try closes the sheet.
  await act(async () => {
    await last.result.current[2](async () => {});
    last.unmount();
  });
  expect(sheet().result.current[0]).toBe('');
});

test.each([
  ['Yes', ''],
  ['Yes  and no', 'and no'],
  ['Yesterday', 'Yesterday'],
])('once “Yes” was sent, “%s” is “%s”', (typed, expected) => {
  expect(withoutSent(typed, 'Yes', '')).toBe(expected);
});
