import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/central/care-desk/CareDeskScreen').then((m) => m.CareDeskScreen));
