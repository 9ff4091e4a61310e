import { screen } from '@/ui/screens/lazyScreen';

export default screen(() =>
  import('@/components/radiology/catalog/RadiologyCatalogScreen').then((m) => m.RadiologyCatalogScreen),
);
