import { View } from 'react-native';

import { Chip } from './Chip';
import { haptic } from './haptic';
import { Text } from './Text';

export interface Choice<Value extends string> {
  value: Value;
  label: string;
}

interface ChoicesProps<Value extends string> {
  /** What is chosen; read out before the options. */
  label: string;
  /** Only for who listens: something beside the options already says it. */
  hideLabel?: boolean;
  options: readonly Choice<Value>[];
  value: Value | null;
  onChange: (value: Value | null) => void;
  /** A second tap takes the choice back. */
  clearable?: boolean;
}

/** One of a few. */
export function Choices<Value extends string>(props: ChoicesProps<Value>) {
  const { label, hideLabel = false, options, value, onChange, clearable = false } = props;
  return (
    <View role="group" aria-label={label} style={{ gap: 8 }}>
      {!hideLabel && (
        <Text variant="label" muted aria-hidden>
          {label}
        </Text>
      )}
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            selected={option.value === value}
            onPress={() => {
              haptic.select();
              onChange(clearable && option.value === value ? null : option.value);
            }}
          />
        ))}
      </View>
    </View>
  );
}
