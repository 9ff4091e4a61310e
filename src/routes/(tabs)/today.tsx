import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/records/dashboards/TodayTab').then((m) => m.TodayTab));
