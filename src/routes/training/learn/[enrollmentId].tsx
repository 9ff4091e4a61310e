import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/training/course/TrainingPlayerScreen').then((m) => m.TrainingPlayerScreen),
);
