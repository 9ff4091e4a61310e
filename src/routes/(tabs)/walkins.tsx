import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/care-station/walk-ins/WalkInsScreen').then((m) => m.WalkInsScreen));
