import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/care-station/care-connect/CareConnectScreen').then((m) => m.CareConnectScreen),
);
