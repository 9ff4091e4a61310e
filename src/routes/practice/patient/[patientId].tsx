import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/practice/folder/PracticePatientFolder').then((m) => m.PracticePatientFolder),
);
