import { View } from 'react-native';

import { Chip } from './Chip';
import { haptic } from './haptic';
import { Text } from './Text';

export interface Choice<Value extends string> {
  value: Value;
  label: string;
}

type ChoicesProps<Value extends string> = {
  /** What is chosen; read out before the options. */
  label: string;
  /** Only for who listens: something beside the options already says it. */
  hideLabel?: boolean;
  options: readonly Choice<Value>[];
  value: Value | null;
  /** Shown, not to be changed. */
  disabled?: boolean;
} & (
  | { clearable?: false; onChange: (value: Value) => void }
  /** A second tap takes the choice back. */
  | { clearable: boolean; onChange: (value: Value | null) => void }
);

/** One of a few. */
export function Choices<Value extends string>(props: ChoicesProps<Value>) {
  const { label, hideLabel = false, options, value, disabled } = props;
  const choose = (chosen: Value) => {
    haptic.select();
    if (props.clearable && chosen === value) props.onChange(null);
    else props.onChange(chosen);
  };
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
            disabled={disabled}
            onPress={() => choose(option.value)}
          />
        ))}
      </View>
    </View>
  );
}
