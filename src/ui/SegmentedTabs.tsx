import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, type StyleProp, StyleSheet, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { CountPill } from './CountPill';
import { fitLine, longestWord } from './fitLine';
import { springTo, useAnimatedValue } from './motion';
import { Tab } from './Tab';
import { Text } from './Text';
import { useTheme } from './theme';

export type SegmentOption<Value extends string = string> = {
  value: Value;
  label: string;
  /** A count or short mark after the label; none for zero. */
  badge?: number | string;
};

export type SegmentedTabsProps<Value extends string = string> = {
  options: readonly SegmentOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
  /** Labels of several words take more lines where one is too short for them. */
  wraps?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function SegmentedTabs<Value extends string>(props: SegmentedTabsProps<Value>) {
  const { options, value, onChange, wraps = false, style } = props;
  const { color, radii, shadow } = useTheme();
  const [inner, setInner] = useState(0);
  const segment = options.length ? inner / options.length : 0;
  const selected = Math.max(
    0,
    options.findIndex((option) => option.value === value),
  );
  const offset = useAnimatedValue(0);
  const last = useRef(selected);

  // The highlight slides to another tab, but stays put under its own when the width changes.
  const place = useEffectEvent(() => {
    if (!segment) return;
    if (last.current === selected) offset.setValue(selected * segment);
    else springTo(offset, selected * segment, { bounciness: 4, speed: 16 });
    last.current = selected;
  });
  useEffect(() => place(), [selected, segment]);

  const { fontScale } = useWindowDimensions();
  // Five on a phone have just the room for a word and its count.
  const isTight = options.length >= 5 && segment < 80;
  const [size, least] = isTight ? [11, 0.7] : options.length >= 5 ? [12, 0.65] : [14, 0.75];
  // Enlarged text gives way sooner than a word is cut, but never gets smaller than it would be without.
  const fit = (words: string, most: number) =>
    Math.max((size * least) / fontScale, fitLine(words, most, (segment - 4) / fontScale, fontScale > 1 ? 0.65 : 0.58));
  const sizeOf = (label: string) =>
    wraps && segment < 140 * fontScale ? fit(longestWord(label), 12) : fit(label, size);
  return (
    <View
      role="tablist"
      onLayout={({ nativeEvent }) => {
        const width = Math.max(0, nativeEvent.layout.width - 8);
        setInner((now) => (Math.abs(width - now) > 0.5 ? width : now));
      }}
      style={[styles.row, { backgroundColor: color.surfaceAlt, borderRadius: radii.lg }, style]}
    >
      {segment > 0 && (
        <Animated.View
          style={[
            styles.highlight,
            { width: segment, backgroundColor: color.surface, borderRadius: radii.md },
            shadow.sm,
            { transform: [{ translateX: offset }] },
          ]}
        />
      )}
      {options.map((option) => {
        const isSelected = option.value === value;
        return (
          <Tab
            key={option.value}
            title={option.label}
            count={option.badge}
            isSelected={isSelected}
            onPress={() => onChange(option.value)}
            style={[styles.segment, { columnGap: isTight ? 2 : 4 }]}
          >
            <Text
              variant="label"
              muted={!isSelected}
              center={wraps}
              numberOfLines={wraps ? undefined : 1}
              style={[styles.label, { fontSize: sizeOf(option.label) }]}
            >
              {option.label}
            </Text>
            <CountPill
              count={option.badge}
              size={isTight ? 16 : undefined}
              fill={isSelected ? color.primary : color.borderStrong}
              ink={isSelected ? color.onPrimary : color.textMuted}
            />
          </Tab>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: 4 },
  highlight: { position: 'absolute', top: 4, bottom: 4, left: 4 },
  segment: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    // Where a count has no room beside its label it stands below.
    flexWrap: 'wrap',
    alignContent: 'center',
    rowGap: 4,
    paddingVertical: 9,
    paddingHorizontal: 1,
  },
  label: { flexShrink: 1 },
});
