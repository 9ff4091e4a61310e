import { screen } from '@/ui/screens/lazyScreen';

export default screen(() => import('@/components/facility/assets/AssetStatusScreen').then((m) => m.AssetStatusScreen));
