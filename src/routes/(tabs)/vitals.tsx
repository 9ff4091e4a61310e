import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/patient-identity/vitals/VitalsScreen').then((m) => m.VitalsScreen));
