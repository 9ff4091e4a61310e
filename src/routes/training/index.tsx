import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/training/home/TrainingHomeScreen').then((m) => m.TrainingHomeScreen));
