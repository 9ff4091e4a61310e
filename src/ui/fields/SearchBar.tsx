import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { Pressable } from '../Pressable';
import { Text } from '../Text';
import { useTheme } from '../theme';

export type SearchBarProps = {
  value: string;
  onChangeText: (text: string) => void;
  placeholder?: string;
  onSubmit?: () => void;
  autoFocus?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function SearchBar(props: SearchBarProps) {
  const { value, onChangeText, placeholder = 'Search', onSubmit, autoFocus, style } = props;
  const { color, radii, fontFamily } = useTheme();
  return (
    <View style={[styles.bar, { backgroundColor: color.surfaceAlt, borderRadius: radii.lg }, style]}>
      <Svg aria-hidden width={18} height={18} viewBox="0 0 18 18" fill="none" stroke={color.textMuted} strokeWidth={2}>
        <Circle cx={8} cy={8} r={5.5} />
        <Path d="M12.2 12.2 L16 16" strokeLinecap="round" />
      </Svg>
      <TextInput
        value={value}
        onChangeText={onChangeText}
        placeholder={placeholder}
        placeholderTextColor={color.placeholder}
        aria-label={placeholder}
        onSubmitEditing={onSubmit}
        autoFocus={autoFocus}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={[styles.field, { fontFamily: fontFamily.regular, color: color.text }]}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Clear search"
          hitSlop={12}
          onPress={() => onChangeText('')}
          style={[styles.clear, { backgroundColor: color.borderStrong }]}
        >
          <Text
            allowFontScaling={false}
            color={color.surface}
            style={{ fontFamily: fontFamily.bold, fontSize: 12, lineHeight: 16 }}
          >
            ✕
          </Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 14 },
  field: { flex: 1, minWidth: 0, alignSelf: 'stretch', fontSize: 16, outlineStyle: 'solid', outlineWidth: 0 },
  clear: { width: 20, height: 20, borderRadius: 10, alignItems: 'center', justifyContent: 'center' },
});
