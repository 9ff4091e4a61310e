import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/PrivacyPolicyScreen').then((m) => m.PrivacyPolicyScreen));
