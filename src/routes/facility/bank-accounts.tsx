import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityBankAccountsScreen').then((m) => m.FacilityBankAccountsScreen),
);
