import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/consult/workspace/ConsultDetail').then((m) => m.ConsultDetail));
