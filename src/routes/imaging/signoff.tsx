import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/radiology/signoff/RadiologySignoffQueueScreen').then((m) => m.RadiologySignoffQueueScreen),
);
