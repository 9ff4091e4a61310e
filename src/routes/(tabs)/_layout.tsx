import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/shell/TabsLayout').then((m) => m.TabsLayout));
