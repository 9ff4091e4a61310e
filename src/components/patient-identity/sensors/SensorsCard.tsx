import { lazy, Suspense } from 'react';

import type { BleVitalsPairingCardProps } from './BleVitalsPairingCard';

const PairingCard = lazy(async () => ({ default: (await import('./BleVitalsPairingCard')).BleVitalsPairingCard }));

/** The pairing card, loaded when it is asked for: the sensors' code is no part of the app's start. */
export const SensorsCard = (props: BleVitalsPairingCardProps) => (
  <Suspense>
    <PairingCard {...props} />
  </Suspense>
);
