import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Button, type ButtonVariant } from '../Button';
import { Checkbox } from '../fields/Checkbox';
import { Choices } from '../fields/Choices';
import { Input } from '../fields/Input';
import { useFieldChain } from '../fields/useFieldChain';
import { Notice } from '../Notice';
import type { Field, FormProps, Values } from '../sending/form';
import { UnsentReadings } from '../sending/UnsentReadings';
import { useForm } from '../sending/useForm';
import { Stack } from '../Stack';
import { Text } from '../Text';
import { Sheet, usePinsFooter } from './Sheet';
import { SheetButtons } from './SheetButtons';

interface FormSheetProps<Name extends string, Answer> extends FormProps<Name, Answer> {
  intro?: string;
  /** Above the fields: what the form is about. */
  above?: ReactNode;
  submit: string;
  submitVariant?: ButtonVariant;
  cancel?: string;
  /** More than fields can show, above the buttons. */
  children?: ReactNode | ((values: Values<Name>) => ReactNode);
  /** Under the fields and the button that sends: what was sent before, say. */
  below?: ReactNode;
  /** The button that sends waits at the end: nobody should sign before having passed what lies between. */
  readFirst?: boolean;
  /** The button can be pressed only then. */
  canSubmit?: (values: Values<Name>) => boolean;
}

/**
 * A form in a sheet: a table of fields, a check and a call. Give it the `key` of the patient, order or facility that it is
 * about, and nothing typed for one is there for the next.
 */
export function FormSheet<Name extends string, Answer>(props: FormSheetProps<Name, Answer>) {
  // Each opening starts anew: the late answer to a former one neither holds this one's button nor closes it.
  return props.visible && <Opening {...props} />;
}

function Opening<Name extends string, Answer>(props: FormSheetProps<Name, Answer>) {
  const { asked, values, shown, set, submit, startOver, isSending, isLocked, unsent } = useForm(props);
  const chain = useFieldChain(asked.filter(isOneLine).map(({ name }) => name));
  const isPinned = usePinsFooter() && !props.readFirst;
  const main = {
    label: props.submit,
    variant: props.submitVariant,
    onPress: submit,
    disabled: props.canSubmit?.(values) === false,
    loading: isSending,
  };
  const cancel = { label: props.cancel ?? 'Cancel', onPress: props.onClose, disabled: isLocked };
  const footer = isPinned && <SheetButtons main={main} cancel={cancel} />;
  return (
    <Sheet visible onClose={props.onClose} title={props.title} locked={isLocked} footer={footer}>
      <Stack>
        {props.intro && <Text muted>{props.intro}</Text>}
        {props.above}
        <UnsentReadings readings={unsent} />
        {startOver && (
          <Notice
            tone="warning"
            text="This was begun before"
            note="Nothing says so far that it has arrived."
            button={{ label: 'Start over', disabled: isSending, onPress: startOver }}
          />
        )}
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 14 }}>
          {asked.map((field) => (
            <View key={field.name} style={{ flexGrow: 1, flexBasis: field.half ? '40%' : '100%', gap: 14 }}>
              {field.above}
              <FormField
                field={{ ...chain(field.name), ...field }}
                {...shown(field)}
                isLocked={isSending}
                onChange={set(field)}
              />
            </View>
          ))}
        </View>
        {typeof props.children === 'function' ? props.children(values) : props.children}
        {!isPinned && <Button {...main} />}
        {props.below}
        {!isPinned && <Button {...cancel} variant="ghost" />}
      </Stack>
    </Sheet>
  );
}

const isOneLine = ({ options, isBox, multiline }: Field<string>) => !options && !isBox && !multiline;

interface FormFieldProps<Name extends string> {
  field: Field<Name>;
  value: string;
  /** That the record has changed under what was typed. */
  note?: string;
  fault?: string;
  /** Nothing is typed over while it is sent. */
  isLocked: boolean;
  onChange: (text: string | null) => void;
}

function FormField<Name extends string>({ field, value, note, fault, isLocked, onChange }: FormFieldProps<Name>) {
  const {
    name,
    options,
    isBox,
    hideLabel,
    clearable = false,
    filter,
    half,
    above,
    habit,
    when,
    ifChanged,
    check,
    ...input
  } = field;
  if (isBox) {
    const tick = (isOn: boolean) => onChange(isOn ? 'yes' : '');
    return <Checkbox label={field.label} checked={!!value} onChange={tick} disabled={isLocked} />;
  }
  if (options) {
    return (
      <Stack gap="xs">
        <Choices
          label={field.label}
          hideLabel={hideLabel}
          options={options}
          value={value || null}
          onChange={onChange}
          clearable={clearable}
          disabled={isLocked}
        />
        {!!(fault || note) && (
          <Text variant="caption" tone={fault ? 'danger' : 'warning'} role="alert">
            {fault || note}
          </Text>
        )}
      </Stack>
    );
  }
  return (
    <Input
      {...input}
      editable={!isLocked && input.editable !== false}
      warning={note ?? input.warning}
      error={fault ?? input.error}
      value={value}
      onChangeText={(text) => onChange(filter ? filter(text) : text)}
    />
  );
}
