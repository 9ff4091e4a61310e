import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/central/support/ProSupportTicketsScreen').then((m) => m.ProSupportTicketsScreen),
);
