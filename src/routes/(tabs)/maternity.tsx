import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/maternity/MaternityTab').then((m) => m.MaternityTab));
