import type * as native from './location';
import { controllable } from './testDevice';

/** A browser knows no intervals: it tells each move. */
export const location: typeof native.location = controllable('location', {
  mayLocate: async () => {
    const known = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined);
    return known?.state === 'granted' || ask();
  },
  current: () =>
    new Promise<native.Fix>((done, fail) =>
      navigator.geolocation.getCurrentPosition((position) => done(fixOf(position)), fail, RECENT),
    ),
  watch: async (_: native.WatchOptions, tell: (fix: native.Fix) => void) => {
    const watch = navigator.geolocation.watchPosition((position) => tell(fixOf(position)));
    return () => navigator.geolocation.clearWatch(watch);
  },
});

/** A browser asks the person with the first position that is wanted. */
const ask = () =>
  new Promise<boolean>((done) =>
    navigator.geolocation.getCurrentPosition(
      () => done(true),
      ({ code, PERMISSION_DENIED }) => done(code !== PERMISSION_DENIED),
      RECENT,
    ),
  );

const RECENT = { maximumAge: 10_000, timeout: 10_000 };

const fixOf = ({ coords }: GeolocationPosition): native.Fix => ({ lat: coords.latitude, lng: coords.longitude });
