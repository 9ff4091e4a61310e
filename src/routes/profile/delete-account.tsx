import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/account/DeleteAccountScreen').then((m) => m.DeleteAccountScreen));
