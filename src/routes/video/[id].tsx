import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/consult/call/VideoConsultScreen').then((m) => m.VideoConsultScreen));
