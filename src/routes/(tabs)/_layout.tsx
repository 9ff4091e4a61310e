import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/shell/navigation/TabsLayout').then((m) => m.TabsLayout));
