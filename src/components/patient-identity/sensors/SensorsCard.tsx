import { part } from '@/ui/screens/lazyScreen';

/** The pairing card, loaded when it is asked for: the sensors' code is no part of the app's start. */
export const SensorsCard = part(() => import('./BleVitalsPairingCard').then((m) => m.BleVitalsPairingCard));
