import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/workspace/PracticeWorkspace').then((m) => m.PracticeWorkspace),
);
