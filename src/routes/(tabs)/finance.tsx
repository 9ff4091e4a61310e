import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/finance/FinanceTab').then((m) => m.FinanceTab));
