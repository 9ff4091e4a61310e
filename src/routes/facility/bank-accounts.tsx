import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/facility/money/FacilityBankAccountsScreen').then((m) => m.FacilityBankAccountsScreen),
);
