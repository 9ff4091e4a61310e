import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/specialty/surveillance/SurveillanceTab').then((m) => m.SurveillanceTab),
);
