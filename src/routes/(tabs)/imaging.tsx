import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/radiology/worklist/ImagingTab').then((m) => m.ImagingTab));
