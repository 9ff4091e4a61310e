import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GLASS_BORDER, GLASS_TAB_BAR_BLUR_INTENSITY, GlassMaterial, type GlassVariant } from './GlassMaterial';
import { type Theme, type ThemeMode, useThemeController } from '../theme';

type BackgroundProps = { variant?: GlassVariant; style?: StyleProp<ViewStyle> };

export function GlassTabBarBackground({ variant = 'elevated', style }: BackgroundProps) {
  const { mode } = useThemeController();
  return (
    <View style={[StyleSheet.absoluteFill, { pointerEvents: 'none' }, style]}>
      <GlassMaterial mode={mode} variant={variant} intensity={GLASS_TAB_BAR_BLUR_INTENSITY[mode]} borderRadius={0} />
      <View style={[styles.edge, { backgroundColor: GLASS_BORDER[mode] }]} />
    </View>
  );
}

/** The shadow that a bar at the bottom casts upwards. */
const shadowAbove = (mode: ThemeMode) => ({
  boxShadow: mode === 'dark' ? '0px -8px 18px rgba(0, 0, 0, 0.45)' : '0px -8px 18px rgba(16, 24, 40, 0.15)',
});

/** The look of the tab navigator's own bar. */
export const glassTabBarScreenOptions = (theme: Theme, mode: ThemeMode, { absolute = true, height = 66 } = {}) => ({
  tabBarActiveTintColor: theme.color.primary,
  tabBarInactiveTintColor: theme.color.textSubtle,
  tabBarStyle: {
    backgroundColor: 'transparent',
    borderTopWidth: 0,
    height,
    paddingTop: 8,
    paddingBottom: 10,
    ...(absolute && ({ position: 'absolute', left: 0, right: 0, bottom: 0 } as const)),
    ...shadowAbove(mode),
  },
  tabBarBackground: () => <GlassTabBarBackground />,
  tabBarLabelStyle: { fontFamily: theme.fontFamily.semibold, fontSize: 11, letterSpacing: 0.1 },
});

type GlassTabBarProps = BackgroundProps & { children?: ReactNode; safeBottom?: boolean };

/** A bar that holds whatever it is given. */
export function GlassTabBar({ children, safeBottom = true, variant, style }: GlassTabBarProps) {
  const { mode } = useThemeController();
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[{ padding: 8, paddingBottom: safeBottom ? Math.max(bottom, 8) : 8 }, shadowAbove(mode), style]}>
      <GlassTabBarBackground variant={variant} />
      <View style={styles.items}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  edge: { position: 'absolute', top: 0, left: 0, right: 0, height: 1 },
  items: { minHeight: 44, flexDirection: 'row', alignItems: 'center' },
});
