import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/panel/PracticePanelScreen').then((m) => m.PracticePanelScreen),
);
