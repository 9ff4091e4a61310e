import type { ReactNode } from 'react';
import { ActivityIndicator, type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import type { PressableProps } from './Pressable';
import { PressScale } from './PressScale';
import { Text } from './Text';
import { type Theme, useTheme } from './theme';
import { palette } from './tokens';

export type ButtonVariant = 'primary' | 'secondary' | 'outline' | 'ghost' | 'danger' | 'dangerGhost';
export type ButtonSize = 'sm' | 'md' | 'lg';

export type ButtonProps = Pick<PressableProps, 'repeats'> & {
  label?: string;
  /** Shown when there is no label. */
  children?: ReactNode;
  onPress?: () => void;
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** A spinner takes the place of the content, and presses do nothing. */
  loading?: boolean;
  disabled?: boolean;
  fullWidth?: boolean;
  leftIcon?: ReactNode;
  rightIcon?: ReactNode;
  /** Background, border and corners go to the button itself, everything else to the frame around it. */
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  accessibilityLabel?: string;
};

export function Button(props: ButtonProps) {
  const { label, children, onPress, variant = 'primary', size = 'md', loading = false, disabled = false } = props;
  const { fullWidth = true, leftIcon, rightIcon, style, textStyle, accessibilityLabel = label } = props;
  const theme = useTheme();
  const { minHeight, paddingHorizontal, fontSize } = SIZES[size];
  const { ink, raised, ...look } = lookOf(theme, variant);
  const { backgroundColor, borderColor, borderWidth, borderRadius, ...frame } = StyleSheet.flatten(style) ?? {};
  const own = Object.entries({ backgroundColor, borderColor, borderWidth, borderRadius });
  const inactive = disabled || loading;

  const caption = label || children;
  const isText = typeof caption === 'string' || typeof caption === 'number';
  return (
    <PressScale
      onPress={onPress}
      repeats={props.repeats}
      disabled={inactive}
      aria-label={accessibilityLabel}
      accessibilityHint={label && !accessibilityLabel?.includes(label) ? label : undefined}
      aria-disabled={inactive}
      aria-busy={loading}
      hitSlop={size === 'sm' ? 4 : undefined}
      frameStyle={[{ alignSelf: fullWidth ? 'stretch' : 'center', maxWidth: '100%' }, frame]}
      style={[
        styles.button,
        { minHeight, paddingHorizontal, borderRadius: theme.radii.lg, opacity: inactive ? 0.55 : 1 },
        look,
        raised && !inactive && theme.shadow.sm,
        Object.fromEntries(own.filter(([, value]) => value !== undefined)),
      ]}
    >
      {loading ? (
        <ActivityIndicator aria-hidden color={ink} />
      ) : (
        <View style={styles.content}>
          {leftIcon}
          {isText ? (
            <Text
              center
              style={[styles.caption, { fontFamily: theme.fontFamily.semibold, fontSize }, textStyle]}
              color={ink}
            >
              {caption}
            </Text>
          ) : (
            caption
          )}
          {rightIcon}
        </View>
      )}
    </PressScale>
  );
}

const SIZES = {
  sm: { minHeight: 40, paddingHorizontal: 14, fontSize: 14 },
  md: { minHeight: 52, paddingHorizontal: 18, fontSize: 16 },
  lg: { minHeight: 58, paddingHorizontal: 22, fontSize: 17 },
};

function lookOf({ color, ink }: Theme, variant: ButtonVariant) {
  switch (variant) {
    case 'outline':
      return {
        backgroundColor: 'transparent',
        borderWidth: 1.5,
        borderColor: color.borderStrong,
        ink: color.primaryStrong,
      };
    case 'ghost':
      return { backgroundColor: 'transparent', ink: color.primaryStrong };
    case 'dangerGhost':
      return { backgroundColor: 'transparent', ink: ink.danger };
    case 'danger':
      // Not the theme's danger colour, which in the dark is too pale for white words.
      return { backgroundColor: palette.danger, ink: '#ffffff', raised: true };
    case 'secondary':
      return { backgroundColor: color.secondary, ink: color.onPrimary, raised: true };
    default:
      return { backgroundColor: color.primary, ink: color.onPrimary, raised: true };
  }
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', paddingVertical: 6 },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  caption: { flexShrink: 1 },
});
