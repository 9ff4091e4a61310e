import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/shell/navigation/TabsLayout').then((m) => m.TabsLayout));
