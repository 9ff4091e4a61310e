import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/central/care-desk/CareDeskScreen').then((m) => m.CareDeskScreen));
