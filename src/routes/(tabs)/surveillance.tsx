import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/specialty/surveillance/SurveillanceTab').then((m) => m.SurveillanceTab),
);
