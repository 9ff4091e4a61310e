import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/pharmacy/scanner/ScanScreen').then((m) => m.ScanScreen));
