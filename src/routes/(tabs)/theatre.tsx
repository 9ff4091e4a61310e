import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/theatre/TheatreTab').then((m) => m.TheatreTab));
