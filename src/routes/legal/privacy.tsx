import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/auth/legal/PrivacyPolicyScreen').then((m) => m.PrivacyPolicyScreen));
