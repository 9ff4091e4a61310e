import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/specialty/blood-bank/BloodBankTab').then((m) => m.BloodBankTab));
