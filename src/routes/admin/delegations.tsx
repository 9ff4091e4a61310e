import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/central/delegations/AdminDelegationsScreen').then((m) => m.AdminDelegationsScreen),
);
