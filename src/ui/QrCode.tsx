import newCode from 'qrcode-generator';
import { View } from 'react-native';
import Svg, { Path } from 'react-native-svg';

interface QrCodeProps {
  /** What a scanner reads. */
  value: string;
  size?: number;
  /** For who can't see it. */
  label: string;
}

/** Dark on a white plate in either theme: many scanners read nothing else. */
export function QrCode({ value, size = 196, label }: QrCodeProps) {
  const { cells, count } = draw(value);
  return (
    <View
      role="img"
      aria-label={label}
      style={{ alignSelf: 'center', padding: size / 14, borderRadius: 12, backgroundColor: '#ffffff' }}
    >
      <Svg width={size} height={size} viewBox={`0 0 ${count} ${count}`}>
        <Path d={cells} fill="#000000" />
      </Svg>
    </View>
  );
}

/** The dark cells, each one wide and one high, as one path. */
function draw(value: string) {
  const code = newCode(0, 'M');
  // The encoder takes a sign for a byte.
  code.addData(String.fromCharCode(...new TextEncoder().encode(value)));
  code.make();
  const count = code.getModuleCount();
  const places = Array.from({ length: count }, (_, place) => place);
  const cells = places.flatMap((y) => places.filter((x) => code.isDark(y, x)).map((x) => `M${x} ${y}h1v1h-1z`));
  return { cells: cells.join(''), count };
}
