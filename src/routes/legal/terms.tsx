import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/legal/TermsOfServiceScreen').then((m) => m.TermsOfServiceScreen));
