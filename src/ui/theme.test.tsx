import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { useColorScheme } from 'react-native';
import { humanizeStatus, statusToTone, type ThemePreference, ThemeProvider, useThemeController } from './theme';

test('the preference decides the theme, and toggling leaves "system" for the opposite of what the system has', () => {
  jest.mocked(useColorScheme).mockReturnValue('dark');
  const report = jest.fn();
  let stored: ThemePreference = 'system';
  const wrapper = ({ children }: { children: ReactNode }) => (
    <ThemeProvider initialPreference={stored} onPreferenceChange={report}>
      {children}
    </ThemeProvider>
  );
  const { result, rerender } = renderHook(useThemeController, { wrapper });
  expect(result.current).toMatchObject({ mode: 'dark', preference: 'system', theme: { mode: 'dark' } });

  act(() => result.current.toggle());
  expect(result.current).toMatchObject({ mode: 'light', preference: 'light' });
  expect(report).toHaveBeenCalledWith('light');

  act(() => result.current.setPreference('dark'));
  stored = 'light';
  rerender({});
  expect(result.current).toMatchObject({ mode: 'light', preference: 'light' });
});

test.each([
  [' Completed ', 'success', ' Completed '],
  ['CANCELED', 'danger', 'CANCELED'],
  ['partially_dispensed', 'warning', 'Partially Dispensed'],
  ['inReview', 'neutral', 'In Review'],
  ['high', 'urgent', 'High'],
  ['a--b__c', 'neutral', 'A B C'],
  [7, 'neutral', '7'],
  [undefined, 'neutral', ''],
])('the status %j is shown as %s, reading %j', (status, tone, label) => {
  expect([statusToTone(status), humanizeStatus(status)]).toEqual([tone, label]);
});
