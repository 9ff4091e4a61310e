import { BlurView } from 'expo-blur';
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { blursBehind } from '@/platform/blur';
import { Gradient } from '../Gradient';
import { type ThemeMode, useTheme } from '../theme';

export type GlassVariant = 'default' | 'elevated' | 'prominent';

// What frosted glass is made of.
export const GLASS_BLUR_INTENSITY = { light: 48, dark: 28 };
export const GLASS_TAB_BAR_BLUR_INTENSITY = { light: 60, dark: 35 };
export const GLASS_HEADER_BLUR_INTENSITY = { light: 55, dark: 32 };
export const GLASS_OVERLAY = { light: 'rgba(255, 255, 255, 0.42)', dark: 'rgba(15, 23, 42, 0.38)' };
export const GLASS_OVERLAY_ELEVATED = { light: 'rgba(255, 255, 255, 0.5)', dark: 'rgba(15, 23, 42, 0.48)' };
export const GLASS_OVERLAY_PROMINENT = { light: 'rgba(255, 255, 255, 0.58)', dark: 'rgba(15, 23, 42, 0.55)' };
export const GLASS_BORDER = { light: 'rgba(255, 255, 255, 0.6)', dark: 'rgba(148, 163, 184, 0.2)' };
export const GLASS_BORDER_OUTER = { light: 'rgba(15, 23, 42, 0.08)', dark: 'rgba(255, 255, 255, 0.1)' };
export const GLASS_SPECULAR = { light: 'rgba(255, 255, 255, 0.75)', dark: 'rgba(255, 255, 255, 0.22)' };
const SHEEN = { light: 'rgba(255, 255, 255, 0.18)', dark: 'rgba(255, 255, 255, 0.04)' };
const SHADE = { light: 'rgba(255, 255, 255, 0.08)', dark: 'rgba(15, 23, 42, 0.14)' };
const SHADOW = {
  light: { color: '16, 24, 40', normal: 0.12, strong: 0.15 },
  dark: { color: '0, 0, 0', normal: 0.4, strong: 0.5 },
};

const VARIANTS = {
  default: { overlay: GLASS_OVERLAY, blur: GLASS_BLUR_INTENSITY },
  elevated: { overlay: GLASS_OVERLAY_ELEVATED, blur: GLASS_TAB_BAR_BLUR_INTENSITY },
  prominent: { overlay: GLASS_OVERLAY_PROMINENT, blur: GLASS_HEADER_BLUR_INTENSITY },
};

// Another app may name one that isn't known here.
const lookOf = (variant: GlassVariant) => VARIANTS[variant] ?? VARIANTS.default;

export const glassOverlayFor = (mode: ThemeMode, variant: GlassVariant = 'default') => lookOf(variant).overlay[mode];

export function glassShadow(mode: ThemeMode, variant: GlassVariant = 'default') {
  const { color, normal, strong } = SHADOW[mode];
  return {
    boxShadow:
      variant === 'default' ? `0px 6px 14px rgba(${color}, ${normal})` : `0px 10px 24px rgba(${color}, ${strong})`,
  };
}

/** Whether the device can blur what lies behind a view. */
export const isBlurViewInstalled = (): boolean => blursBehind;

type GlassBackdropProps = {
  mode: ThemeMode;
  /** How strongly it blurs what lies behind it. */
  intensity?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A plain view where the device can't blur. */
export const GlassBackdrop = ({ mode, intensity = GLASS_BLUR_INTENSITY[mode], ...view }: GlassBackdropProps) =>
  blursBehind ? <BlurView tint={mode} intensity={intensity} {...view} /> : <View {...view} />;

type GlassMaterialProps = Omit<GlassBackdropProps, 'children'> & { variant?: GlassVariant; borderRadius?: number };

/** Fills its parent, which places its own content above. */
export function GlassMaterial({ mode, variant = 'default', intensity, borderRadius = 16, style }: GlassMaterialProps) {
  const { color } = useTheme();
  // What stays sharp must hardly be seen, or its words mix with those on the glass.
  const veil = !blursBehind && { backgroundColor: color.background, opacity: 0.92 };
  return (
    <View aria-hidden style={[StyleSheet.absoluteFill, styles.material, { borderRadius }, style]}>
      <GlassBackdrop
        mode={mode}
        intensity={intensity ?? lookOf(variant).blur[mode]}
        style={[StyleSheet.absoluteFill, { borderRadius }, veil]}
      />
      <View
        style={[
          StyleSheet.absoluteFill,
          {
            backgroundColor: glassOverlayFor(mode, variant),
            borderWidth: 1,
            borderColor: GLASS_BORDER[mode],
            borderRadius,
          },
        ]}
      />
      <Gradient
        colors={[SHEEN[mode], 'transparent', 'transparent', SHADE[mode]]}
        locations={[0, 0.35, 0.65, 1]}
        end={{ x: 0, y: 1 }}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.edge, { backgroundColor: GLASS_SPECULAR[mode] }]} />
      <View
        style={[
          StyleSheet.absoluteFill,
          { borderWidth: StyleSheet.hairlineWidth, borderColor: GLASS_BORDER_OUTER[mode], borderRadius },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  material: { overflow: 'hidden', pointerEvents: 'none' },
  edge: { position: 'absolute', top: 0, left: 0, right: 0, height: 1.5 },
});
