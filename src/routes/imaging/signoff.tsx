import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/radiology/signoff/RadiologySignoffQueueScreen').then((m) => m.RadiologySignoffQueueScreen),
);
