import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/care-station/emergency/EmergencyScreen').then((m) => m.EmergencyScreen),
);
