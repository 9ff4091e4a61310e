import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { fontFamily } from './tokens';

export const DEFAULT_SANDBOX_BANNER_MESSAGE =
  '⚠️ SANDBOX / TRAINING MODE — Test data only. No real patient care or live charges.';

export type SandboxBannerProps = {
  visible: boolean;
  message?: string;
  /** Shown only together with `onActionPress`. */
  actionLabel?: string;
  onActionPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

export function SandboxBanner(props: SandboxBannerProps) {
  const { visible, message = DEFAULT_SANDBOX_BANNER_MESSAGE, actionLabel, onActionPress, style } = props;
  const { top } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  if (!visible) return undefined;
  return (
    <View role="alert" aria-label={message} style={[styles.strip, { paddingTop: top }, style]}>
      <View style={styles.row}>
        <Text center numberOfLines={fontScale > 1 ? undefined : 2} style={styles.message}>
          {message}
        </Text>
        {!!actionLabel && onActionPress && (
          <Pressable role="button" hitSlop={12} onPress={onActionPress} style={styles.action}>
            <Text style={styles.label}>{actionLabel}</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

// Amber in both themes: practice must never be taken for the real thing.
const styles = StyleSheet.create({
  strip: { zIndex: 9999, backgroundColor: '#F59E0B', borderBottomWidth: 1, borderBottomColor: '#D97706' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingVertical: 6,
    paddingHorizontal: 12,
  },
  message: {
    flexShrink: 1,
    color: '#000000',
    fontFamily: fontFamily.bold,
    fontSize: 11,
    lineHeight: 15,
    letterSpacing: 0.2,
  },
  action: { backgroundColor: '#0F172A', paddingHorizontal: 8, paddingVertical: 4, borderRadius: 6 },
  label: { color: '#FFFFFF', fontFamily: fontFamily.extrabold, fontSize: 10, lineHeight: 14, letterSpacing: 0.3 },
});
