import { StyleSheet, View } from 'react-native';

import { Pulse } from '@/platform/Pulse';

/** Says that what is shown is live. */
export function PulseDot({ color, size = 9 }: { color: string; size?: number }) {
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor: color };
  return (
    <View aria-hidden style={{ width: size, height: size }}>
      <Pulse duration={1200} opacity={[0.55, 0]} scale={[1, 2.6]} style={[StyleSheet.absoluteFill, circle]} />
      <View style={circle} />
    </View>
  );
}
