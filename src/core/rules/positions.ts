import { fieldsOf, isRecord } from '@/core/base/readers';
import { finiteNumber } from './numbers';

export interface LatLng {
  lat: number;
  lng: number;
}

export const isValidLatLng = (value: unknown): value is LatLng =>
  isRecord(value) && isWithin(value.lat, 90) && isWithin(value.lng, 180);

export const isWithin = (degrees: unknown, limit: number): degrees is number =>
  typeof degrees === 'number' && Math.abs(degrees) <= limit;

/** The place in a position or an address, under either pair of names and also written as text. */
export function extractLatLng(value: unknown): LatLng | null {
  const { lat, latitude, lng, longitude } = fieldsOf(value);
  const position = {
    lat: finiteNumber(lat === undefined ? latitude : lat),
    lng: finiteNumber(lng === undefined ? longitude : lng),
  };
  return isValidLatLng(position) ? position : null;
}
