import { onlyDigits } from '@/core/rules/typed';
import { Input, type InputProps } from '@/ui/fields/Input';

interface CodeFieldProps extends Pick<InputProps, 'ref' | 'placeholder' | 'onSubmitEditing'> {
  label: string;
  value: string;
  onChange: (code: string) => void;
}

/** The six digits that were sent, or that an authenticator app shows. */
export const CodeField = ({ onChange, ...input }: CodeFieldProps) => (
  <Input
    keyboardType="number-pad"
    autoComplete="one-time-code"
    textContentType="oneTimeCode"
    {...input}
    // No `maxLength`: it would cut a pasted "123 456" before the blank is gone.
    onChangeText={(typed) => onChange(onlyDigits(typed).slice(0, 6))}
  />
);
