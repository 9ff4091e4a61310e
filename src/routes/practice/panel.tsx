import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/panel/PracticePanelScreen').then((m) => m.PracticePanelScreen),
);
