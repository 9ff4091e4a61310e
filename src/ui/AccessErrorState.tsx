import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { AccessErrorInfo } from '@/core/data/accessErrors';
import { Button } from './Button';
import { CenteredState, type StateVariant } from './CenteredState';
import { Text } from './Text';
import { type Theme, useTheme } from './theme';

/** What is drawn of a refusal. */
export type AccessRefusal = Omit<AccessErrorInfo, 'code' | 'status' | 'appealEligible'>;

export type AccessErrorStateProps = {
  error?: AccessRefusal | null;
  /** A banner above content that can still be shown. */
  inline?: boolean;
  onAction?: (href: string) => void;
  onRetry?: () => void;
  style?: StyleProp<ViewStyle>;
};

export function AccessErrorState({ error, inline = false, onAction, onRetry, style }: AccessErrorStateProps) {
  const theme = useTheme();
  if (!error || error.silent) return null;

  const { glyph, variant, ...look } = lookOf(theme, error.kind);
  const { title, message, actionHref } = error;
  const fix = actionHref && onAction ? () => onAction(actionHref) : undefined;
  const fixLabel = error.actionLabel || 'Fix this';

  if (!inline) {
    return (
      <View role="alert" style={[styles.block, look, style]}>
        <CenteredState
          emoji={glyph}
          title={title}
          message={message}
          variant={variant}
          actionLabel={fix ? fixLabel : 'Try again'}
          onAction={fix ?? onRetry}
          secondaryActionLabel="Try again"
          onSecondaryAction={fix && onRetry}
          style={styles.blockContent}
        />
      </View>
    );
  }
  return (
    <View role="alert" style={[styles.banner, look, style]}>
      <Text aria-hidden style={styles.bannerGlyph}>
        {glyph}
      </Text>
      <Text variant="label" style={styles.bannerTitle}>
        {title}
      </Text>
      <Text variant="caption" muted center style={styles.bannerMessage}>
        {message}
      </Text>
      {fix && (
        <Button label={fixLabel} onPress={fix} variant="outline" size="sm" fullWidth={false} style={styles.button} />
      )}
      {onRetry && (
        <Button label="Try again" onPress={onRetry} variant="ghost" size="sm" fullWidth={false} style={styles.button} />
      )}
    </View>
  );
}

function lookOf({ color }: Theme, kind: AccessErrorInfo['kind']): ViewStyle & { glyph: string; variant: StateVariant } {
  const calm = { backgroundColor: color.surfaceAlt, borderColor: color.border, variant: 'default' } as const;
  switch (kind) {
    case 'credential':
      return { backgroundColor: color.warningSoft, borderColor: color.warning, variant: 'warning', glyph: '🪪' };
    case 'scope':
      return { ...calm, glyph: '🏥' };
    default:
      return { ...calm, glyph: '🔒' };
  }
}

const styles = StyleSheet.create({
  block: { borderRadius: 16, borderWidth: 1, overflow: 'hidden' },
  blockContent: { paddingVertical: 28 },
  banner: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderRadius: 12,
    borderWidth: 1,
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  bannerGlyph: { fontSize: 15 },
  bannerTitle: { fontSize: 13 },
  bannerMessage: { flexShrink: 1 },
  button: { minHeight: 44 },
});
