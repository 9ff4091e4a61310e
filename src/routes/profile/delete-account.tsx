import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/account/closure/DeleteAccountScreen').then((m) => m.DeleteAccountScreen),
);
