import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/workspace/PracticeWorkspace').then((m) => m.PracticeWorkspace),
);
