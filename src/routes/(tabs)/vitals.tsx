import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/patient-identity/vitals/VitalsScreen').then((m) => m.VitalsScreen));
