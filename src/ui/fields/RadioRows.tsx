import { StyleSheet, View } from 'react-native';

import { haptic } from '../haptic';
import { Pressable } from '../Pressable';
import { Stack } from '../Stack';
import { Text } from '../Text';
import { useTheme } from '../theme';
import type { Choice } from './Choices';

interface RadioRowsProps<Value extends string> {
  /** What is chosen; read out before the options. */
  label: string;
  options: readonly Choice<Value>[];
  value: Value | null;
  /** Also told of a tap on the chosen one. */
  onChange: (value: Value) => void;
  /** A tick before the chosen one's name, in place of the rings. */
  ticks?: boolean;
}

/** One of a few whose names need a line each; for shorter ones there are `Choices`. */
export function RadioRows<Value extends string>({ label, options, value, onChange, ticks }: RadioRowsProps<Value>) {
  const { color, radii } = useTheme();
  return (
    <View role="radiogroup" aria-label={label} style={{ gap: 8 }}>
      <Text variant="label" aria-hidden>
        {label}
      </Text>
      {options.map((option) => {
        const isChosen = option.value === value;
        const rim = isChosen ? color.primary : color.borderStrong;
        return (
          <Pressable
            key={option.value}
            role="radio"
            aria-label={option.accessibilityLabel ?? option.label}
            testID={option.testID}
            disabled={option.disabled}
            accessibilityHint={option.hint}
            aria-checked={isChosen}
            onPress={() => {
              haptic.select();
              onChange(option.value);
            }}
            style={[
              styles.row,
              { borderRadius: radii.md, borderColor: isChosen ? color.primary : color.border },
              isChosen && { backgroundColor: color.primarySoft },
              option.disabled && { opacity: 0.5 },
            ]}
          >
            {!ticks && (
              <View style={[styles.ring, { borderColor: rim }]}>
                {isChosen && <View style={[styles.dot, { backgroundColor: color.primary }]} />}
              </View>
            )}
            <Stack grow gap="none">
              <Text>{ticks && isChosen ? `✓ ${option.label}` : option.label}</Text>
              {!!option.hint && (
                <Text variant="caption" muted>
                  {option.hint}
                </Text>
              )}
            </Stack>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: 14,
    paddingVertical: 10,
    borderWidth: 1.5,
  },
  ring: { width: 20, height: 20, borderRadius: 10, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 10, height: 10, borderRadius: 5 },
});
