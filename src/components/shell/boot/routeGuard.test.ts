import { guardRoute, type Destination, type Situation } from './routeGuard';

const nobody: Omit<Situation, 'place'> = { isSignedIn: false, user: null, isStation: false };
const station = { ...nobody, isStation: true };
const nurse: typeof nobody = { ...nobody, isSignedIn: true, user: { role: 'nurse' } };
const patient: typeof nobody = { ...nobody, isSignedIn: true, user: { role: 'patient' } };
const under = (selectedPractitionerRoleStatus: string, practitionerId?: string): typeof nobody => ({
  ...nurse,
  user: { role: 'nurse', practitionerId, selectedPractitionerRoleStatus },
});

test.each<[string, Omit<Situation, 'place'>, string | undefined, Destination | undefined]>([
  ['a patient at work', patient, '(tabs)', '/(auth)/login'],
  ['a station at the welcome screen', station, 'landing', '/care-station'],
  ['a station with a link', station, 'join', '/care-station'],
  ['a station whose staff sign in', station, '(auth)', undefined],
  ['a station at its post', station, 'care-station', undefined],
  ['nobody at the care station', nobody, 'care-station', '/landing'],
  ['nobody at the start', nobody, undefined, '/landing'],
  ['nobody with a link', nobody, 'continue', undefined],
  ['a suspended appointment at work', under('suspended', 'p1'), '(tabs)', '/staff-identity'],
  ['a suspended appointment after sign-in', under('suspended', 'p1'), '(auth)', '/staff-identity'],
  ['a suspended appointment where it can be changed', under('suspended', 'p1'), 'staff-identity', undefined],
  ['an appointment without a status', under('', 'p1'), '(tabs)', undefined],
  ['a status without a practitioner', under('suspended'), '(tabs)', undefined],
  ['a nurse after sign-in', nurse, '(auth)', 'work'],
  ['a nurse at the welcome screen', nurse, 'landing', 'work'],
  ['a nurse with a link', nurse, 'continue', undefined],
  ['a nurse at work', nurse, '(tabs)', undefined],
])('%s', (_, who, place, destination) => {
  expect(guardRoute({ ...who, place })).toBe(destination);
});
