import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/pharmacy/scanner/ScanScreen').then((m) => m.ScanScreen));
