import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/insurance/InsuranceScreen').then((m) => m.InsuranceScreen));
