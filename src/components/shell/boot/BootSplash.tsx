import { useEffect } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { Pulse } from '@/platform/Pulse';
import { BrandLogoMark } from '@/ui/BrandLogoMark';
import { Gradient } from '@/ui/Gradient';
import { springTo, useAnimatedValue } from '@/ui/motion';
import { Text } from '@/ui/Text';
import { resolveGradient, resolveProAccent, useTheme } from '@/ui/theme';

/** What there is to see until the app knows who uses it. */
export function BootSplash() {
  const { mode, fontFamily } = useTheme();
  const accent = resolveProAccent(mode);
  const logo = useAnimatedValue(0);
  useEffect(() => springTo(logo, 1, { speed: 8, bounciness: 9 }), [logo]);

  const scale = logo.interpolate({ inputRange: [0, 1], outputRange: [0.82, 1] });
  const words = logo.interpolate({ inputRange: [0, 0.6, 1], outputRange: [0, 0, 1], extrapolate: 'clamp' });

  return (
    <Gradient
      colors={resolveGradient('command', mode)}
      start={{ x: 0.2, y: 0 }}
      end={{ x: 0.8, y: 1 }}
      style={[StyleSheet.absoluteFill, styles.centre]}
    >
      <View style={[styles.box, styles.centre]}>
        <Pulse duration={1500} opacity={[0.5, 0]} scale={[1, 1.9]} style={[styles.ring, { borderColor: accent }]} />
        <Animated.View
          style={[styles.logo, { boxShadow: `0px 10px 22px ${accent}80`, opacity: logo, transform: [{ scale }] }]}
        >
          <BrandLogoMark size={88} variant="pro" />
        </Animated.View>
      </View>
      <Animated.View style={[styles.words, { opacity: words }]}>
        <Text color="#ffffff" style={[styles.name, { fontFamily: fontFamily.extrabold }]}>
          Quenmara{' '}
          <Text color={accent} style={[styles.name, { fontFamily: fontFamily.extrabold }]}>
            Pro
          </Text>
        </Text>
        <Text color="rgba(255,255,255,0.55)" style={[styles.line, { fontFamily: fontFamily.semibold }]}>
          Clinical command center
        </Text>
      </Animated.View>
    </Gradient>
  );
}

const styles = StyleSheet.create({
  centre: { alignItems: 'center', justifyContent: 'center' },
  box: { width: 132, height: 132 },
  ring: {
    position: 'absolute',
    width: 96,
    height: 96,
    borderRadius: 28,
    borderWidth: 1.5,
    pointerEvents: 'none',
  },
  logo: { borderRadius: 20 },
  words: { marginTop: 26, alignItems: 'center', gap: 8 },
  name: { fontSize: 22, letterSpacing: 0.5 },
  line: { fontSize: 12.5, letterSpacing: 1.4, textTransform: 'uppercase' },
});
