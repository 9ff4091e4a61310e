import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/console/FacilityConsoleScreen').then((m) => m.FacilityConsoleScreen),
);
