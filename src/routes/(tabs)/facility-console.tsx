import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/console/FacilityConsoleScreen').then((m) => m.FacilityConsoleScreen),
);
