import { StyleSheet, View } from 'react-native';

import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { fontFamily, palette, radii, spacing } from '@/ui/tokens';

interface TubePanelProps {
  code: string;
  heading?: string;
  /** To be copied onto the tube from arm's length. */
  large?: boolean;
  pills?: (string | false | undefined)[];
  lines?: (string | false | undefined)[];
}

/** A tube's code in the highest contrast, in light and dark alike: a misread letter is another patient's blood. */
export const TubePanel = ({ code, heading, large = false, pills = [], lines = [] }: TubePanelProps) => (
  <View style={styles.panel}>
    {!!heading && (
      <Text variant="caption" color={SOFT}>
        {heading}
      </Text>
    )}
    <Row wrap>
      <Text
        variant={large ? 'display' : 'title'}
        color={INK}
        selectable
        // Large enough as it is: a code that breaks over two lines is copied wrongly.
        maxFontSizeMultiplier={1}
        style={styles.code}
      >
        {code}
      </Text>
      {pills.filter(Boolean).map((pill, place) => (
        <View key={place} style={styles.pill}>
          <Text variant="caption" color={palette.white}>
            {pill}
          </Text>
        </View>
      ))}
    </Row>
    {lines.filter(Boolean).map((line, place) => (
      <Text key={place} variant="label" color={SOFT}>
        {line}
      </Text>
    ))}
  </View>
);

/** The same code where a list has little room. */
export const TubeChip = ({ code }: { code: string }) => (
  <View style={[styles.pill, styles.chip]}>
    <Text variant="caption" color={INK} style={styles.code}>
      {code}
    </Text>
  </View>
);

const INK = palette.primary[300];
const SOFT = palette.slate[300];

const styles = StyleSheet.create({
  panel: { backgroundColor: palette.slate[950], borderRadius: radii.md, padding: spacing.md, gap: spacing.xs },
  code: { fontFamily: fontFamily.extrabold, letterSpacing: 1, flexShrink: 1 },
  pill: { backgroundColor: palette.slate[700], borderRadius: radii.pill, paddingHorizontal: 10, paddingVertical: 5 },
  chip: { backgroundColor: palette.slate[950] },
});
