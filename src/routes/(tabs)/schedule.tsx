import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/schedule/ScheduleScreen').then((m) => m.ScheduleScreen));
