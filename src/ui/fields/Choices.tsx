import type { ReactNode } from 'react';

import { Chip } from '../Chip';
import { haptic } from '../haptic';
import { Row } from '../Row';
import { Stack } from '../Stack';
import { Strip } from '../Strip';
import { Text } from '../Text';

export interface Choice<Value extends string> {
  value: Value;
  label: string;
  /** A line below it, where it has a row of its own. */
  hint?: string;
  /** Read out in place of the label. */
  accessibilityLabel?: string;
  /** Shown, not to be chosen. */
  disabled?: boolean;
  testID?: string;
}

interface Offer<Value extends string> {
  /** What is chosen; read out before the options. */
  label: string;
  /** Only for who listens: something beside the options already says it. */
  hideLabel?: boolean;
  /** The options scroll sideways instead of wrapping: for many that are mere suggestions. */
  oneLine?: boolean;
  options: readonly Choice<Value>[];
  /** Shown, not to be changed. */
  disabled?: boolean;
}

type ChoicesProps<Value extends string> = Offer<Value> & { value: Value | null } & (
    | { clearable?: false; onChange: (value: Value) => void }
    /** A second tap takes the choice back. */
    | { clearable: boolean; onChange: (value: Value | null) => void }
  );

/** One of a few. */
export function Choices<Value extends string>(props: ChoicesProps<Value>) {
  const { value } = props;
  const choose = (one: Value) => (props.clearable && one === value ? props.onChange(null) : props.onChange(one));
  return <Chips {...props} chosen={value === null ? [] : [value]} onPress={choose} />;
}

interface SeveralChoicesProps<Value extends string> extends Offer<Value> {
  /** In the order in which they were chosen. */
  value: readonly Value[];
  onChange: (values: Value[]) => void;
}

/** Any number of a few. */
export function SeveralChoices<Value extends string>({ value, onChange, ...offer }: SeveralChoicesProps<Value>) {
  const toggle = (one: Value) =>
    onChange(value.includes(one) ? value.filter((other) => other !== one) : [...value, one]);
  return <Chips {...offer} chosen={value} onPress={toggle} />;
}

interface ChipsProps<Value extends string> extends Offer<Value> {
  chosen: readonly Value[];
  onPress: (value: Value) => void;
}

function Chips<Value extends string>(props: ChipsProps<Value>) {
  const { label, hideLabel, oneLine, options, disabled, chosen, onPress } = props;
  const Line = oneLine ? Strip : Wrapping;
  return (
    <Stack role="group" aria-label={label} gap="sm">
      {!hideLabel && (
        <Text variant="label" muted aria-hidden>
          {label}
        </Text>
      )}
      <Line>
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            selected={chosen.includes(option.value)}
            accessibilityLabel={option.accessibilityLabel}
            disabled={disabled || option.disabled}
            onPress={() => {
              haptic.select();
              onPress(option.value);
            }}
          />
        ))}
      </Line>
    </Stack>
  );
}

const Wrapping = ({ children }: { children: ReactNode }) => <Row wrap>{children}</Row>;
