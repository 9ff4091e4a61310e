import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/training/home/TrainingHomeScreen').then((m) => m.TrainingHomeScreen));
