import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { useTheme } from './theme';

export type OfflineBannerProps = {
  offline: boolean;
  reconnecting?: boolean;
  message?: string;
  style?: StyleProp<ViewStyle>;
};

export function OfflineBanner({ offline, reconnecting = false, message, style }: OfflineBannerProps) {
  const { color, fontFamily } = useTheme();
  if (!offline) return null;
  const text = reconnecting ? 'Reconnecting…' : message || "You're offline — showing last saved data";
  return (
    <View
      role="alert"
      aria-label={text}
      style={[styles.banner, { backgroundColor: color.warningSoft, borderBottomColor: color.warning }, style]}
    >
      <View style={[styles.dot, { backgroundColor: color.warning }]} />
      <Text variant="caption" tone="warning" style={[styles.text, { fontFamily: fontFamily.semibold }]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderBottomWidth: 1,
    paddingVertical: 7,
    paddingHorizontal: 14,
  },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
  text: { flexShrink: 1 },
});
