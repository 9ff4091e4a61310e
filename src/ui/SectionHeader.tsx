import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Pressable } from './Pressable';
import { Text } from './Text';
import { useTheme } from './theme';

export type SectionHeaderProps = {
  title: string;
  subtitle?: string;
  /** Shown only together with `onAction`. */
  actionLabel?: string;
  onAction?: () => void;
  style?: StyleProp<ViewStyle>;
};

export function SectionHeader({ title, subtitle, actionLabel, onAction, style }: SectionHeaderProps) {
  const { color } = useTheme();
  return (
    <View style={[styles.row, style]}>
      <View style={{ flex: 1 }}>
        <Text variant="heading" role="heading" aria-level={2}>
          {title}
        </Text>
        {!!subtitle && (
          <Text variant="caption" muted style={{ marginTop: 2 }}>
            {subtitle}
          </Text>
        )}
      </View>
      {!!actionLabel && onAction && (
        <Pressable role="button" hitSlop={12} onPress={onAction}>
          <Text variant="label" color={color.primaryStrong}>
            {actionLabel}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 4, paddingBottom: 12 },
});
