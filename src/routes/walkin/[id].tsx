import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/care-station/walk-ins/WalkInDetail').then((m) => m.WalkInDetail));
