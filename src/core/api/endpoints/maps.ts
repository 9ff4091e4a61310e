import { apiClient, type Query } from '@/core/api/client';

export type RouteRequest = { travelMode?: string } & (
  | { origin: unknown; destination: unknown }
  | { originLat: number; originLng: number; destinationLat: number; destinationLng: number }
);

export const mapsApi = {
  autocomplete: (input: string, options?: Query) => apiClient.get('/maps/autocomplete', { input, ...options }),
  placeDetails: (placeId: string, options?: Query) => apiClient.get('/maps/place-details', { placeId, ...options }),
  geocode: (address: string, region?: string) =>
    apiClient.post('/maps/geocode', { address, region: region || undefined }),
  reverseGeocode: (lat: number, lng: number) => apiClient.post('/maps/reverse-geocode', { lat, lng }),
  route: (request: RouteRequest) =>
    apiClient.post('/maps/route', { ...endsOf(request), travelMode: request.travelMode || undefined }),
};

const endsOf = (request: RouteRequest) =>
  'origin' in request
    ? { origin: request.origin, destination: request.destination }
    : {
        origin: { lat: request.originLat, lng: request.originLng },
        destination: { lat: request.destinationLat, lng: request.destinationLng },
      };
