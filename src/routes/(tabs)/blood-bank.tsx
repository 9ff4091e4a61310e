import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/specialty/blood-bank/BloodBankTab').then((m) => m.BloodBankTab));
