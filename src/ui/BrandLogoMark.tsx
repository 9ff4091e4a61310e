import { type StyleProp, View, type ViewStyle } from 'react-native';

import { Later } from './screens/Later';
import { part } from './screens/lazyScreen';

export type BrandVariant = 'emerald' | 'patient' | 'pro' | 'counter' | 'mono-white';

export type BrandLogoMarkProps = { size?: number; variant?: BrandVariant; style?: StyleProp<ViewStyle> };

// The library that draws is large, and the first screen doesn't wait for its logo.
const Drawing = part(() => import('./BrandLogoDrawing').then((m) => m.BrandLogoDrawing));

/** The platform's logo. */
export const BrandLogoMark = ({ size = 32, variant = 'emerald', style }: BrandLogoMarkProps) => (
  <View aria-hidden style={[{ width: size, height: size, pointerEvents: 'none' }, style]}>
    <Later>
      <Drawing size={size} variant={variant} />
    </Later>
  </View>
);
