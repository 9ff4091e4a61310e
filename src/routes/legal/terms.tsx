import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/TermsOfServiceScreen').then((m) => m.TermsOfServiceScreen));
