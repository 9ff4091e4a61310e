import { act, renderHook } from '@testing-library/react-native';

import { useAuthStore } from '@/core/session/authStore';

import { useDraft, withoutSent } from './useDraft';

test('a draft waits for its writer, under its own subject, and for nobody else', () => {
  const chat = (subject: string) => renderHook(() => useDraft(subject, '')).result;
  const [ada, bola] = [chat('ada'), chat('bola')];
  act(() => ada.current[1]('Take two'));
  act(() => ada.current[1]((now) => `${now} now`));
  expect([chat('ada').current[0], bola.current[0]]).toEqual(['Take two now', '']);

  act(() => useAuthStore.setState({ user: { id: 'next-doctor' } }));
  expect(chat('ada').current[0]).toBe('');
});

test.each([
  ['Yes', ''],
  ['Yes  and no', 'and no'],
  ['Yesterday', 'Yesterday'],
])('once “Yes” was sent, “%s” is “%s”', (typed, expected) => {
  expect(withoutSent(typed, 'Yes', '')).toBe(expected);
});
