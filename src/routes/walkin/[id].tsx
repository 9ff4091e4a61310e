import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/care-station/walk-ins/WalkInDetail').then((m) => m.WalkInDetail));
