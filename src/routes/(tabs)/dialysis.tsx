import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/dialysis/DialysisTab').then((m) => m.DialysisTab));
