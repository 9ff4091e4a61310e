import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/central/support/ProSupportTicketsScreen').then((m) => m.ProSupportTicketsScreen),
);
