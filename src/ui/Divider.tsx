import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { useTheme } from './theme';

export function Divider({ label, style }: { label?: string; style?: StyleProp<ViewStyle> }) {
  const { color } = useTheme();
  const line = <View style={{ flex: 1, height: 1, backgroundColor: color.border }} />;
  return (
    <View style={[{ flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 8 }, style]}>
      {line}
      {!!label && (
        <>
          <Text variant="caption" subtle>
            {label}
          </Text>
          {line}
        </>
      )}
    </View>
  );
}
