import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/training/course/TrainingPlayerScreen').then((m) => m.TrainingPlayerScreen),
);
