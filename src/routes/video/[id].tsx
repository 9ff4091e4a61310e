import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/consult/call/VideoConsultScreen').then((m) => m.VideoConsultScreen));
