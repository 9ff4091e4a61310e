import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/dialysis/DialysisTab').then((m) => m.DialysisTab));
