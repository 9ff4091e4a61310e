import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/care-station/station/CareStationScreen').then((m) => m.CareStationScreen),
);
