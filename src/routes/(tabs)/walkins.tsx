import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/care-station/walk-ins/WalkInsScreen').then((m) => m.WalkInsScreen));
