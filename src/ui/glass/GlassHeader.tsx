import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GlassMaterial, glassShadow } from './GlassMaterial';
import { Text } from '../Text';
import { useThemeController } from '../theme';

type GlassHeaderProps = {
  title?: string;
  subtitle?: string;
  left?: ReactNode;
  right?: ReactNode;
  contentPaddingBottom?: number;
  style?: StyleProp<ViewStyle>;
};

export function GlassHeader({ title, subtitle, left, right, contentPaddingBottom = 12, style }: GlassHeaderProps) {
  const { theme, mode } = useThemeController();
  const { top } = useSafeAreaInsets();
  return (
    <View style={[{ paddingTop: top }, glassShadow(mode, 'elevated'), style]}>
      <GlassMaterial mode={mode} variant="prominent" borderRadius={0} />
      <View style={[styles.row, { paddingHorizontal: theme.spacing.gutter, paddingBottom: contentPaddingBottom }]}>
        {!!left && <View style={styles.slot}>{left}</View>}
        <View style={styles.titles}>
          {!!title && (
            <Text variant="heading" role="heading" numberOfLines={1}>
              {title}
            </Text>
          )}
          {!!subtitle && (
            <Text variant="caption" muted numberOfLines={1} style={{ marginTop: 2 }}>
              {subtitle}
            </Text>
          )}
        </View>
        {!!right && <View style={styles.slot}>{right}</View>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 10 },
  titles: { flex: 1, minWidth: 0 },
  slot: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
});
