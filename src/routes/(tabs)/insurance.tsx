import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/insurance/InsuranceScreen').then((m) => m.InsuranceScreen));
