import { View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';

const LINE = { fill: 'none', strokeWidth: 2, strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

export const EnvelopeIcon = ({ color }: { color: string }) => (
  <View aria-hidden>
    <Svg width={19} height={19} viewBox="0 0 24 24">
      <Rect {...LINE} x={3} y={5} width={18} height={14} rx={2.5} stroke={color} />
      <Path {...LINE} d="M4 7.5 12 13.5 20 7.5" stroke={color} />
    </Svg>
  </View>
);

export const BellIcon = ({ color }: { color: string }) => (
  <View aria-hidden>
    <Svg width={20} height={20} viewBox="0 0 24 24">
      <Path {...LINE} d="M6 9a6 6 0 0 1 12 0c0 5 2 6.5 2 8H4c0-1.5 2-3 2-8Z" stroke={color} />
      <Path {...LINE} d="M10 20.5a2.2 2.2 0 0 0 4 0" stroke={color} />
    </Svg>
  </View>
);
