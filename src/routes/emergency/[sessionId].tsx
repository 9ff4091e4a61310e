import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/care-station/emergency/EmergencyScreen').then((m) => m.EmergencyScreen),
);
