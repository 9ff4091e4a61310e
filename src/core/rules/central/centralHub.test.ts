import { centralRouteRole, isCentralSiteId } from './centralHub';

test.each([
  [{ role: 'admin', facilityId: 'central', staffTier: 'facility' }, 'central_admin'],
  [{ role: 'admin', facilityId: 'central', staffTier: 'platform' }, 'admin'],
  [{ role: 'admin', facilityId: 'quenmara-central', adminLevel: 'platform' }, 'admin'],
  [{ role: 'customer_service', facilityId: 'quenmara-central' }, 'central_care_desk'],
  [{ role: 'nurse', facilityId: 'quenmara-central' }, 'nurse'],
  [{ role: 'admin', facilityId: 'f-1' }, 'admin'],
  [{ facilityId: 'f-1' }, undefined],
  [null, undefined],
])('%j is routed as %s', (user, role) => {
  expect(centralRouteRole(user)).toBe(role);
});

test('only the exact ids name the central site', () => {
  expect(['central', 'quenmara-central', ' central', 'CENTRAL', undefined].map(isCentralSiteId)).toEqual([
    ...[true, true],
    ...[false, false, false],
  ]);
});
