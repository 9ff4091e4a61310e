import { BlurView } from 'expo-blur';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { blursBehind } from '@/platform/blur';
import { Gradient } from './Gradient';
import { type ThemeMode, useTheme } from './theme';

export type GlassVariant = 'default' | 'elevated' | 'prominent';

/** What frosted glass is made of. */
const GLASS = {
  light: {
    overlay: {
      default: 'rgba(255, 255, 255, 0.42)',
      elevated: 'rgba(255, 255, 255, 0.5)',
      prominent: 'rgba(255, 255, 255, 0.58)',
    },
    blur: { default: 48, elevated: 60, prominent: 55 },
    border: 'rgba(255, 255, 255, 0.6)',
    rim: 'rgba(15, 23, 42, 0.08)',
    specular: 'rgba(255, 255, 255, 0.75)',
    sheen: 'rgba(255, 255, 255, 0.18)',
    shade: 'rgba(255, 255, 255, 0.08)',
    shadow: { color: '16, 24, 40', normal: 0.12, strong: 0.15 },
  },
  dark: {
    overlay: {
      default: 'rgba(15, 23, 42, 0.38)',
      elevated: 'rgba(15, 23, 42, 0.48)',
      prominent: 'rgba(15, 23, 42, 0.55)',
    },
    blur: { default: 28, elevated: 35, prominent: 32 },
    border: 'rgba(148, 163, 184, 0.2)',
    rim: 'rgba(255, 255, 255, 0.1)',
    specular: 'rgba(255, 255, 255, 0.22)',
    sheen: 'rgba(255, 255, 255, 0.04)',
    shade: 'rgba(15, 23, 42, 0.14)',
    shadow: { color: '0, 0, 0', normal: 0.4, strong: 0.5 },
  },
};

export function glassShadow(mode: ThemeMode, variant: GlassVariant = 'default') {
  const { color, normal, strong } = GLASS[mode].shadow;
  return {
    boxShadow:
      variant === 'default' ? `0px 6px 14px rgba(${color}, ${normal})` : `0px 10px 24px rgba(${color}, ${strong})`,
  };
}

/** The line that light draws along an upper edge. */
export const glassEdge = (mode: ThemeMode) => GLASS[mode].border;

type GlassMaterialProps = {
  mode: ThemeMode;
  variant?: GlassVariant;
  /** How strongly it blurs what lies behind it. */
  intensity?: number;
  borderRadius?: number;
  style?: StyleProp<ViewStyle>;
};

/** Fills its parent, which places its own content above. */
export function GlassMaterial({ mode, variant = 'default', intensity, borderRadius = 16, style }: GlassMaterialProps) {
  const { overlay, blur, border, rim, specular, sheen, shade } = GLASS[mode];
  const { color } = useTheme();
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, styles.material, { borderRadius }, style]}>
      {blursBehind ? (
        <BlurView
          tint={mode}
          intensity={intensity ?? blur[variant]}
          style={[StyleSheet.absoluteFill, { borderRadius }]}
        />
      ) : (
        // What stays sharp must hardly be seen, or its words mix with those on the glass.
        <View style={[StyleSheet.absoluteFill, { borderRadius, backgroundColor: color.background, opacity: 0.92 }]} />
      )}
      <View
        style={[
          StyleSheet.absoluteFill,
          { backgroundColor: overlay[variant], borderWidth: 1, borderColor: border, borderRadius },
        ]}
      />
      <Gradient
        colors={[sheen, 'transparent', 'transparent', shade]}
        locations={[0, 0.35, 0.65, 1]}
        end={{ x: 0, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.edge, { backgroundColor: specular }]} />
      <View
        style={[StyleSheet.absoluteFill, { borderWidth: StyleSheet.hairlineWidth, borderColor: rim, borderRadius }]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  material: { overflow: 'hidden', pointerEvents: 'none' },
  edge: { position: 'absolute', top: 0, left: 0, right: 0, height: 1.5 },
});
