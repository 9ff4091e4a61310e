import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/maternity/MaternityTab').then((m) => m.MaternityTab));
