import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/consult/workspace/ConsultDetail').then((m) => m.ConsultDetail));
