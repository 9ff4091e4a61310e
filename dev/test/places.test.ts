import { patternOf, PLACES, ROUTES } from './places';

/** Layouts, and what is seen before any work begins. */
const NO_WORK =
  /_layout$|^\(auth\)|^legal|^\+|^(\(tabs\)\/)?index$|^(landing|onboarding-info|continue|join|mfa-setup)$/;

test('no screen of work is missing from the table that they are all tried by', () => {
  const isListed = (route: string) => PLACES.some(({ at }) => patternOf(route).test(at));
  expect(ROUTES.filter((route) => !NO_WORK.test(route) && !isListed(route))).toEqual([]);
});
