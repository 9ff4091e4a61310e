import { useAuthStore } from '@/core/session/authStore';

import { dismissToast, getToastModalHostState, toast } from './toast';

const told = () => getToastModalHostState().activeToast?.message;
const pass = (seconds: number) => jest.advanceTimersByTime(seconds * 1000);

beforeEach(() => {
  jest.useFakeTimers();
  dismissToast();
});

test('an error is read before anything takes its place, and so is all that comes meanwhile, once', () => {
  toast.error('Not sent');
  toast.success('Ada discharged');
  toast.warning('Bed 4 is taken');
  toast.success('Ada discharged');
  const seen = [told()];
  for (let turn = 0; turn < 3; turn += 1) {
    pass(2.4);
    expect(told()).toBe(seen.at(-1));
    pass(0.1);
    seen.push(told());
  }
  expect(seen).toEqual(['Not sent', 'Ada discharged', 'Bed 4 is taken', 'Bed 4 is taken']);

  toast.info('Read by now');
  toast.success('A success gives way at once');
  expect(told()).toBe('A success gives way at once');
});

test('who has read an error and taps it away sees the next at once', () => {
  toast.error('Not sent');
  toast.success('Ada discharged');
  dismissToast(getToastModalHostState().activeToast?.id);
  expect(told()).toBe('Ada discharged');
});

test('what waits for one person is not told to the next', () => {
  useAuthStore.setState({ user: { id: 'nurse' } });
  toast.error('Not sent');
  toast.success('Ada discharged');
  useAuthStore.setState({ user: null });
  toast.error('Your session has ended');
  pass(2.5);
  expect(told()).toBe('Your session has ended');
});
