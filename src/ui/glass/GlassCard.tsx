import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { type CardProps, splitCardStyles } from '../Card';
import { GlassMaterial, glassShadow, type GlassVariant } from './GlassMaterial';
import { PressScale } from '../PressScale';
import { useThemeController } from '../theme';

/** A card of frosted glass: it takes what `Card` takes. */
export function GlassCard(props: CardProps & { variant?: GlassVariant }) {
  const { theme, mode } = useThemeController();
  const { children, onPress, padded = true, padding, radius = 16, elevation } = props;
  const variant = props.variant ?? (elevation === 'md' || elevation === 'lg' ? 'elevated' : 'default');
  const { style, accessibilityLabel, accessibilityRole } = props;
  const look: StyleProp<ViewStyle> = [
    { borderRadius: radius, overflow: 'hidden' },
    elevation !== 'none' && glassShadow(mode, variant),
  ];
  const content = (
    <>
      <GlassMaterial mode={mode} variant={variant} borderRadius={radius} />
      <View
        style={[styles.content, { padding: padded ? (padding ?? theme.spacing.base) : 0, backgroundColor: WASH[mode] }]}
      >
        {children}
      </View>
    </>
  );
  if (!onPress) {
    return (
      <View role={accessibilityRole} aria-label={accessibilityLabel} style={[look, style]}>
        {content}
      </View>
    );
  }
  const { outer, inner } = splitCardStyles(style);
  return (
    <PressScale
      to={0.98}
      dim={0.92}
      onPress={onPress}
      aria-label={accessibilityLabel}
      frameStyle={outer}
      style={[look, inner]}
    >
      {content}
    </PressScale>
  );
}

const WASH = { light: 'rgba(255, 255, 255, 0.08)', dark: 'rgba(15, 23, 42, 0.12)' };
const styles = StyleSheet.create({ content: { flexGrow: 1 } });
