import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/schedule/ScheduleScreen').then((m) => m.ScheduleScreen));
