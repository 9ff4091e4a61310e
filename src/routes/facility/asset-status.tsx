import { screen } from '@/ui/lazyScreen';

export default screen(() => import('@/components/facility/assets/AssetStatusScreen').then((m) => m.AssetStatusScreen));
