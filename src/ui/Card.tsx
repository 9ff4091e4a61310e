import type { ReactNode } from 'react';
import { type Role, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { CardTitle } from './CardTitle';
import { PressScale } from './PressScale';
import type { Space } from './Stack';
import { type Theme, type Tone, toneColors, useTheme } from './theme';

export type Elevation = 'none' | keyof Theme['shadow'];

export type CardProps = {
  children?: ReactNode;
  /** What it is about. With a caption or a badge beside it, that is a `CardHead`. */
  title?: string;
  onPress?: () => void;
  /** Between its children, which then need no `Stack`. */
  gap?: Space;
  /** A rim in that colour, for a card that asks for attention. */
  tone?: Tone;
  /** Filled with the tone's soft colour too. */
  tinted?: boolean;
  /** Grey and without a shadow: an aside, or a box inside another card. */
  sunken?: boolean;
  /** It holds `ListRow`s or `SwitchRow`s, which bring their own room above and below. */
  rows?: boolean;
  padded?: boolean;
  padding?: number;
  radius?: number;
  elevation?: Elevation;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
  /** What the label of a card that can be pressed leaves out. */
  accessibilityHint?: string;
  /** Only for a card that can't be pressed: one that can is a button. */
  accessibilityRole?: Role;
};

export function Card(props: CardProps) {
  const theme = useTheme();
  const { color, spacing, radii, shadow } = theme;
  const { title, onPress, tone, padded = true, padding, radius } = props;
  const gap = props.gap ?? (title ? 'sm' : undefined);
  const elevation = props.elevation ?? (props.sunken ? 'none' : 'sm');
  const { style, accessibilityLabel, accessibilityRole } = props;
  const look: StyleProp<ViewStyle> = [
    { backgroundColor: color.card, borderRadius: radius ?? radii.xl, borderWidth: 1, borderColor: color.border },
    { padding: padded ? (padding ?? spacing.base) : 0 },
    props.rows && { paddingVertical: spacing.xs },
    props.sunken && { backgroundColor: color.surfaceAlt },
    gap && { gap: spacing[gap] },
    tone && { borderColor: toneColors(theme, tone).fg },
    tone && props.tinted && { backgroundColor: toneColors(theme, tone).bg },
    elevation !== 'none' && shadow[elevation],
  ];
  const children = (
    <>
      {!!title && <CardTitle text={title} isHeading />}
      {props.children}
    </>
  );
  if (!onPress) {
    return (
      <View role={accessibilityRole} aria-label={accessibilityLabel} style={[look, style]}>
        {children}
      </View>
    );
  }
  const { outer, inner } = splitCardStyles(style);
  return (
    <PressScale
      to={0.98}
      onPress={onPress}
      aria-label={accessibilityLabel}
      accessibilityHint={props.accessibilityHint}
      frameStyle={outer}
      style={[look, inner]}
    >
      {children}
    </PressScale>
  );
}

/** What places a card among its neighbours belongs to the frame that gives way under the finger. */
const LAYOUT_KEYS = new Set([
  ...['width', 'minWidth', 'maxWidth', 'flex', 'flexGrow', 'flexShrink', 'flexBasis', 'alignSelf'],
  ...['margin', 'marginTop', 'marginBottom', 'marginLeft', 'marginRight', 'marginHorizontal', 'marginVertical'],
  ...['position', 'top', 'bottom', 'left', 'right', 'zIndex'],
]);

export function splitCardStyles(style: StyleProp<ViewStyle>): { outer: ViewStyle; inner: ViewStyle } {
  const set = Object.entries(StyleSheet.flatten(style) ?? {}).filter(([, value]) => value !== undefined);
  return {
    outer: Object.fromEntries(set.filter(([key]) => LAYOUT_KEYS.has(key))),
    inner: Object.fromEntries(set.filter(([key]) => !LAYOUT_KEYS.has(key))),
  };
}
