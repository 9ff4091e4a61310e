import { act, render, screen } from '@testing-library/react-native';

import { useAuthStore } from '@/core/session/authStore';
import type { SessionUser } from '@/core/session/sessionUser';

import { CommandHeader } from './CommandHeader';

const open = async (user: SessionUser | null, live = true) => {
  useAuthStore.setState({ user });
  render(<CommandHeader context="Dialysis" live={live} />);
  // The logo comes a moment later.
  await act(async () => {});
};

test.each<[user: SessionUser | null, name: string, place: string]>([
  [{ role: 'doctor', facilityName: 'Hope Clinic' }, 'Dr. Doctor', 'Doctor · Hope Clinic'],
  [{ role: 'doctor', profile: { firstName: 'Ada', lastName: 'Dr. Obi' } }, 'Dr. Obi', 'Doctor'],
  [{ role: 'cmo', profile: { firstName: 'Ada' } }, 'Dr. Ada', 'Chief Medical Officer'],
  [{ role: 'lab_technician', facilityName: '', facility: 'Old name' }, 'Lab Technician', 'Lab Technician'],
  [{ role: 'nurse', profile: { firstName: 'Bisi' }, facility: 'Ward 2' }, 'Bisi', 'Nurse · Ward 2'],
  [null, 'Staff', 'Staff'],
])('%j is %s at %s', async (user, name, place) => {
  await open(user);
  expect(screen.getByRole('heading')).toHaveTextContent(name);
  expect(screen.getAllByText(place).length).toBeGreaterThan(0);
});

test.each([
  ['11:59', 'Good morning'],
  ['12:00', 'Good afternoon'],
  ['17:00', 'Good evening'],
])('at %s: %s', async (time, greeting) => {
  jest.useFakeTimers({ now: new Date(`2026-03-02T${time}`) });
  await open(null, false);
  expect(screen.getByText(greeting)).toBeTruthy();
  expect(screen.getByText('Dialysis')).toBeTruthy();
});
