/*
 * Checks that a position is read under either pair of names, with 90 and 180 still allowed.
 */
import { extractLatLng, isValidLatLng } from './positions';

test('positions', () => {
  expect(extractLatLng({ latitude: ' 6.5 ', longitude: '3.4' })).toEqual({ lat: 6.5, lng: 3.4 });
  expect(extractLatLng({ lat: 90, lng: -180 })).toEqual({ lat: 90, lng: -180 });
  expect(extractLatLng({ lat: 0, lng: 0 })).toEqual({ lat: 0, lng: 0 });
  // A null lat is not undefined, so the valid latitude beside it is not tried.
  const none = [
    { lat: null, latitude: 6, lng: 3 },
    { lat: 90.1, lng: 0 },
    { lat: ' ', lng: 0 },
    { lat: true, lng: 0 },
    '6,3',
  ];
  expect(none.map(extractLatLng).filter(Boolean)).toEqual([]);
  expect(isValidLatLng({ lat: '6', lng: 3 })).toBe(false);
});
