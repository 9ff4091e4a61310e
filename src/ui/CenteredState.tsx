import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Button, type ButtonVariant } from './Button';
import { Text } from './Text';
import { type Tone, toneColors, useTheme } from './theme';

export type StateVariant = 'default' | 'error' | 'warning';

export type CenteredStateProps = {
  title: string;
  message?: string;
  /** A view in place of the glyph. */
  icon?: ReactNode;
  emoji?: string;
  actionLabel?: string;
  onAction?: () => void;
  secondaryActionLabel?: string;
  onSecondaryAction?: () => void;
  variant?: StateVariant;
  /** Takes the free height, so that the block stands in the middle of it. */
  fill?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** What stands in place of content when there is none. */
export function CenteredState({ title, message, icon, emoji, variant = 'default', fill, ...rest }: CenteredStateProps) {
  const { actionLabel, onAction, secondaryActionLabel, onSecondaryAction, style } = rest;
  const theme = useTheme();
  // Another app may name one that isn't known here.
  const { tone, glyph, button } = LOOKS[variant] ?? LOOKS.default;
  const hasAction = !!actionLabel && !!onAction;
  const hasSecondary = !!secondaryActionLabel && !!onSecondaryAction;
  return (
    <View role="summary" style={[styles.block, fill && styles.fill, style]}>
      <View aria-hidden style={[styles.circle, { backgroundColor: toneColors(theme, tone).bg }]}>
        {icon ?? (
          <Text maxFontSizeMultiplier={1.2} style={styles.glyph}>
            {emoji || glyph}
          </Text>
        )}
      </View>
      <Text variant="heading" center style={styles.title}>
        {title}
      </Text>
      {!!message && (
        <Text muted center style={styles.message}>
          {message}
        </Text>
      )}
      {(hasAction || hasSecondary) && (
        <View style={styles.buttons}>
          {hasAction && (
            <Button label={actionLabel} onPress={onAction} variant={button} fullWidth={false} style={styles.button} />
          )}
          {hasSecondary && (
            <Button
              label={secondaryActionLabel}
              onPress={onSecondaryAction}
              variant="ghost"
              fullWidth={false}
              style={styles.button}
            />
          )}
        </View>
      )}
    </View>
  );
}

const LOOKS: Record<StateVariant, { tone: Tone; glyph: string; button: ButtonVariant }> = {
  default: { tone: 'primary', glyph: '✨', button: 'primary' },
  error: { tone: 'danger', glyph: '⚠️', button: 'outline' },
  warning: { tone: 'warning', glyph: '📡', button: 'primary' },
};

const styles = StyleSheet.create({
  block: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    width: '100%',
    paddingVertical: 48,
    paddingHorizontal: 24,
  },
  fill: { flexGrow: 1, minHeight: 240 },
  circle: { width: 72, height: 72, borderRadius: 36, marginBottom: 4, alignItems: 'center', justifyContent: 'center' },
  glyph: { fontSize: 32, lineHeight: 40 },
  title: { maxWidth: 320 },
  message: { maxWidth: 300, lineHeight: 21 },
  buttons: { width: '100%', maxWidth: 280, marginTop: 12, gap: 10 },
  button: { minWidth: 140, minHeight: 44 },
});
