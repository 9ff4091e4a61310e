import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/practice/folder/PracticePatientFolder').then((m) => m.PracticePatientFolder),
);
