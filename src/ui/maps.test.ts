import { buildExternalMapsUrl, buildStaticMapUrl, normalizeMapCoord } from './maps';

const pickup = { lat: 6.6, lng: 3.35 };
const dropoff = { lat: 6.45, lng: 3.42 };
const asked = (url = '') => new URL(url).searchParams;

test.each([
  [
    { latitude: 90, longitude: -180, label: ' Home ' },
    { lat: 90, lng: -180, label: 'Home' },
  ],
  [
    { lat: 1, lng: 2, label: ' ' },
    { lat: 1, lng: 2 },
  ],
  [{ lat: '1', lng: 2 }, undefined],
  [{ lat: null, latitude: 1, lng: 2 }, undefined],
  [{ lat: 90.1, lng: 2 }, undefined],
  [{ lat: NaN, lng: 2 }, undefined],
  [[1, 2], undefined],
])('the place %j reads as %j', (value, place) => expect(normalizeMapCoord(value)).toEqual(place));

test('a drawn map centres on a lone point, and joins several in the order of the way', () => {
  expect(buildStaticMapUrl({ dropoff, apiKey: ' ' })).toBeUndefined();
  expect(buildStaticMapUrl({ apiKey: 'k' })).toBeUndefined();

  const alone = asked(buildStaticMapUrl({ dropoff, apiKey: 'k' }));
  expect([alone.get('center'), alone.get('path')]).toEqual(['6.45,3.42', null]);

  const route = asked(buildStaticMapUrl({ dropoff, pickup, encodedPolyline: ' ', apiKey: 'k' }));
  expect(route.get('path')).toBe('color:0x2563EBCC|weight:4|6.6,3.35|6.45,3.42');
  expect(route.get('center')).toBeNull();
});

test('the maps site is asked for the way, else for a place, else for nothing', () => {
  const site = 'https://www.google.com/maps';
  expect(buildExternalMapsUrl({ dropoff, pickup })).toBe(`${site}/dir/?api=1&destination=6.45,3.42&origin=6.6,3.35`);
  expect(buildExternalMapsUrl({ pickup, rider: dropoff, addressText: ' ' })).toBe(
    `${site}/search/?api=1&query=6.45,3.42`,
  );
  expect(buildExternalMapsUrl({ pickup, rider: dropoff, addressText: ' 12 Allen Ave ' })).toBe(
    `${site}/search/?api=1&query=12%20Allen%20Ave`,
  );
  expect(buildExternalMapsUrl({ addressText: ' ' })).toBe(site);
});
