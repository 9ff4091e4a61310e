import { Chip } from './Chip';
import { haptic } from './haptic';
import { Row } from './Row';
import { Stack } from './Stack';
import { Text } from './Text';

export interface Choice<Value extends string> {
  value: Value;
  label: string;
  /** A line below it, where it has a row of its own. */
  hint?: string;
}

interface Offer<Value extends string> {
  /** What is chosen; read out before the options. */
  label: string;
  /** Only for who listens: something beside the options already says it. */
  hideLabel?: boolean;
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

function Chips<Value extends string>({ label, hideLabel, options, disabled, chosen, onPress }: ChipsProps<Value>) {
  return (
    <Stack role="group" aria-label={label} gap="sm">
      {!hideLabel && (
        <Text variant="label" muted aria-hidden>
          {label}
        </Text>
      )}
      <Row wrap>
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            selected={chosen.includes(option.value)}
            disabled={disabled}
            onPress={() => {
              haptic.select();
              onPress(option.value);
            }}
          />
        ))}
      </Row>
    </Stack>
  );
}
