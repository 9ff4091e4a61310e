import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/records/today/TodayTab').then((m) => m.TodayTab));
