import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/records/today/TodayTab').then((m) => m.TodayTab));
