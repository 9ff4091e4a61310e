import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/radiology/worklist/ImagingTab').then((m) => m.ImagingTab));
