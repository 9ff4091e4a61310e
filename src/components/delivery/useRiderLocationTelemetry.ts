import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { useInView } from '@/core/data/useInView';
import { isValidLatLng, type LatLng } from '@/core/rules/positions';
import { location, type WatchOptions } from '@/platform/location';

type PermissionStatus = 'unknown' | 'granted' | 'denied' | 'unavailable';

interface Telemetry {
  /** The open jobs; without any, nothing is watched. */
  deliveryIds: string[];
  minIntervalMs?: number;
  distanceIntervalMeters?: number;
}

/** Reports the rider's position for each open job while its screen is looked at, and never after. */
export function useRiderLocationTelemetry({
  deliveryIds,
  minIntervalMs = 10_000,
  distanceIntervalMeters = 20,
}: Telemetry) {
  const { focused } = useInView();
  const [lastCoords, setLastCoords] = useState<LatLng>();
  const [permissionStatus, setPermissionStatus] = useState<PermissionStatus>('unknown');
  const reportedAt = useRef(-Infinity);
  const ids = deliveryIds.filter(Boolean).sort();
  const key = focused ? ids.join('|') : '';

  const report = useEffectEvent((fix: LatLng) => {
    if (!isValidLatLng(fix)) return;
    setLastCoords(fix);
    if (Math.abs(Date.now() - reportedAt.current) < minIntervalMs) return;
    reportedAt.current = Date.now();
    // A report that is lost is made up for by the next.
    for (const id of ids) deliveryApi.updateLocation(id, fix).catch(() => {});
  });
  useEffect(() => {
    if (!key) return;
    return follow({ interval: minIntervalMs, meters: distanceIntervalMeters }, setPermissionStatus, (fix) =>
      report(fix),
    );
  }, [key, minIntervalMs, distanceIntervalMeters]);

  return { lastCoords, permissionStatus, tracking: key !== '' && permissionStatus === 'granted' };
}

/** Until it is ended, which may be at any step. */
function follow(options: WatchOptions, onStatus: (status: PermissionStatus) => void, onFix: (fix: LatLng) => void) {
  let isOn = true;
  const tell = (fix: LatLng) => isOn && onFix(fix);
  const start = async () => {
    const mayLocate = await location.mayLocate();
    if (isOn) onStatus(mayLocate ? 'granted' : 'denied');
    if (!isOn || !mayLocate) return undefined;
    // Indoors a first fix can take minutes: the watch doesn't wait for it.
    location.current().then(tell, () => {});
    return location.watch(options, tell);
  };
  const watch = start().catch(() => void (isOn && onStatus('unavailable')));
  return () => {
    isOn = false;
    watch.then((end) => end?.()).catch(() => {});
  };
}
