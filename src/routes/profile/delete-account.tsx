import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/account/closure/DeleteAccountScreen').then((m) => m.DeleteAccountScreen),
);
