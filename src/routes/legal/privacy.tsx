import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/auth/legal/PrivacyPolicyScreen').then((m) => m.PrivacyPolicyScreen));
