import { type StyleProp, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { useTheme } from './theme';
import { palette } from './tokens';

type CountPillProps = {
  /** Nothing is drawn for none, zero or no text. */
  count?: number | string;
  size?: number;
  fill?: string;
  ink?: string;
  /** Sets it off from the icon that it lies on. */
  ring?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** A count on an icon, tab or row. The label of the control that carries it says the number to a screen reader. */
export function CountPill({ count, size = 18, fill, ink = '#ffffff', ring = false, style }: CountPillProps) {
  const { color, fontFamily } = useTheme();
  if (!count) return undefined;
  return (
    <View
      aria-hidden
      style={[
        { minWidth: size, minHeight: size, borderRadius: size / 2, paddingHorizontal: ring ? 3 : 5 },
        { alignItems: 'center', justifyContent: 'center', backgroundColor: fill ?? palette.danger },
        ring && { borderWidth: 2, borderColor: color.background },
        style,
      ]}
    >
      {/* Takes no room, and keeps tools that read a control's text in one piece from making "Queue5" of it. */}
      <Text style={{ position: 'absolute' }}> </Text>
      <Text color={ink} style={{ fontFamily: fontFamily.bold, fontSize: 10, lineHeight: 13 }}>
        {count}
      </Text>
    </View>
  );
}
