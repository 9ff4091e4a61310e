import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/finance/FinanceTab').then((m) => m.FinanceTab));
