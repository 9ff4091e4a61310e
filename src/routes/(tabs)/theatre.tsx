import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/theatre/TheatreTab').then((m) => m.TheatreTab));
