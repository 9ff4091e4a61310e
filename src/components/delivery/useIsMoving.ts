import { useState } from 'react';

import type { LatLng } from '@/core/rules/positions';
import { useNow } from '@/ui/useNow';

const FRESH_FOR_MS = 300_000;

/**
 * Whether a rider's position has changed before this screen's eyes in the last minutes. It comes without a time, and goes on
 * being told when the rider's app has long been asleep.
 */
export function useIsMoving(position?: LatLng): boolean {
  const now = useNow(30_000);
  const place = JSON.stringify(position);
  const [seen, setSeen] = useState({ place, at: -Infinity });
  if (seen.place !== place) setSeen({ place, at: now });
  return now - seen.at < FRESH_FOR_MS;
}
