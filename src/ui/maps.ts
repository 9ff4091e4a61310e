import { isRecord, text } from '@/core/base/readers';
import { isWithin } from '@/core/rules/positions';

export type MapPoint = { lat: number; lng: number; label?: string };

/** Who takes part in a delivery, as far as it is known where they are. */
export type RoutePoints = { pickup?: MapPoint; rider?: MapPoint; dropoff?: MapPoint };

/** Outside services, unless the build names others: a site that people read maps on, and one that draws them. */
const mapsSite = () => process.env.EXPO_PUBLIC_MAPS_URL || 'https://www.google.com';
const staticMapService = () => process.env.EXPO_PUBLIC_STATIC_MAP_URL || 'https://maps.googleapis.com';
const staticMapKey = () => process.env.EXPO_PUBLIC_STATIC_MAP_KEY;

/** A coordinate in the forms that the server sends. */
export function normalizeMapCoord(value: unknown): MapPoint | undefined {
  if (!isRecord(value)) return undefined;
  const { lat = value.latitude, lng = value.longitude } = value;
  if (!isWithin(lat, 90) || !isWithin(lng, 180)) return undefined;
  const label = text(value.label)?.trim();
  return label ? { lat, lng, label } : { lat, lng };
}

const pairOf = ({ lat, lng }: MapPoint) => `${lat},${lng}`;

type StaticMap = RoutePoints & { extraMarkers?: MapPoint[]; encodedPolyline?: string | null; apiKey?: string };

/** The address of a drawn map, or nothing where the build has no key or there is nothing to draw. */
export function buildStaticMapUrl(map: StaticMap): string | undefined {
  const { pickup, rider, dropoff, extraMarkers = [], encodedPolyline, apiKey = staticMapKey() } = map;
  const key = apiKey?.trim();
  const markers = [
    { point: pickup, look: 'color:0x10B981|label:P' },
    { point: dropoff, look: 'color:0x2563EB|label:D' },
    { point: rider, look: 'color:0xF59E0B|label:R' },
    // The service draws one sign only.
    ...extraMarkers.map((point, index) => ({ point, look: `color:0xF59E0B|label:${String(index + 1)[0]}` })),
  ].flatMap(({ point, look }) =>
    point && Number.isFinite(point.lat) && Number.isFinite(point.lng) ? [{ pair: pairOf(point), look }] : [],
  );
  const [only] = markers;
  if (!key || !only) return undefined;

  const route = [pickup, rider, dropoff].flatMap((point) => (point ? pairOf(point) : []));
  const polyline = encodedPolyline?.trim();
  const path = polyline ? `enc:${polyline}` : route.length > 1 && route.join('|');
  const query = [
    ...['size=640x320', 'scale=2', 'maptype=roadmap'],
    ...(markers.length === 1 ? [`center=${only.pair}`, 'zoom=14'] : []),
    ...markers.map(({ pair, look }) => `markers=${encodeURIComponent(`${look}|${pair}`)}`),
    ...(path ? [`path=${encodeURIComponent(`color:0x2563EBCC|weight:4|${path}`)}`] : []),
    `key=${encodeURIComponent(key)}`,
  ];
  return `${staticMapService()}/maps/api/staticmap?${query.join('&')}`;
}

/** Directions to the drop-off, else a search for its address, else for where the parcel is, on the outside maps site. */
export function buildExternalMapsUrl(route: RoutePoints & { addressText?: string | null }): string {
  const { dropoff, addressText } = route;
  const start = route.rider ?? route.pickup;
  if (dropoff) {
    const origin = start ? `&origin=${pairOf(start)}` : '';
    return `${mapsSite()}/maps/dir/?api=1&destination=${pairOf(dropoff)}${origin}`;
  }
  const place = encodeURIComponent(addressText?.trim() ?? '');
  const query = place || (start && pairOf(start));
  return query ? `${mapsSite()}/maps/search/?api=1&query=${query}` : `${mapsSite()}/maps`;
}
