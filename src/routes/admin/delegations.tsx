import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/central/delegations/AdminDelegationsScreen').then((m) => m.AdminDelegationsScreen),
);
