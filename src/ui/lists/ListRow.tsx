import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { atLeast } from '../atLeast';
import { PressScale } from '../PressScale';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type ListRowProps = {
  title: string;
  subtitle?: string;
  /** A short text before the right slot. */
  meta?: string;
  /** In a row that can be pressed it is only seen, as the avatar of whom the title names. */
  left?: ReactNode;
  right?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  showChevron?: boolean;
  divider?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function ListRow(props: ListRowProps) {
  const { title, subtitle, meta, left, right, onPress, showChevron = false, divider = false, style } = props;
  const { color } = useTheme();
  const { fontScale } = useWindowDimensions();
  const look = [styles.row, divider && { borderBottomWidth: 1, borderBottomColor: color.divider }, style];
  const content = (
    <>
      {left && <View aria-hidden={!!onPress}>{left}</View>}
      <View style={styles.middle}>
        <View style={atLeast(128 * fontScale)}>
          <Text variant="bodyMedium">{title}</Text>
          {!!subtitle && (
            <Text variant="caption" muted numberOfLines={2} style={{ marginTop: 2 }}>
              {subtitle}
            </Text>
          )}
        </View>
        {!!meta && (
          <Text variant="caption" subtle>
            {meta}
          </Text>
        )}
        {right}
      </View>
      {showChevron && (
        <Text aria-hidden subtle style={styles.chevron}>
          ›
        </Text>
      )}
    </>
  );
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <PressScale
      to={0.985}
      onPress={onPress}
      disabled={props.disabled}
      style={[look, props.disabled && { opacity: 0.55 }]}
    >
      {content}
    </PressScale>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 12 },
  // A name is the last thing to give way: what doesn't fit beside it goes below.
  middle: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12, rowGap: 6 },
  chevron: { fontSize: 20, marginLeft: -2 },
});
