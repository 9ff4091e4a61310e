import { screen } from '@/ui/lazyScreen';

export default screen(() =>
  import('@/components/radiology/catalog/RadiologyCatalogScreen').then((m) => m.RadiologyCatalogScreen),
);
