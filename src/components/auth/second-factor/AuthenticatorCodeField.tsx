import { onlyDigits } from '@/core/rules/typed';
import { Input, type InputProps } from '@/ui/Input';

interface AuthenticatorCodeFieldProps extends Pick<InputProps, 'ref' | 'onSubmitEditing'> {
  value: string;
  onChange: (code: string) => void;
}

/** The six digits that an authenticator app shows. */
export const AuthenticatorCodeField = ({ onChange, ...input }: AuthenticatorCodeFieldProps) => (
  <Input
    label="Authenticator code"
    keyboardType="number-pad"
    autoComplete="one-time-code"
    textContentType="oneTimeCode"
    {...input}
    // No `maxLength`: it would cut a pasted "123 456" before the blank is gone.
    onChangeText={(typed) => onChange(onlyDigits(typed).slice(0, 6))}
  />
);
