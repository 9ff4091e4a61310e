import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/legal/TermsOfServiceScreen').then((m) => m.TermsOfServiceScreen));
