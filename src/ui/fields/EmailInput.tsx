import { Input, type InputProps } from './Input';

/** An address, which keyboard and password manager know as one. */
export const EmailInput = (props: InputProps) => (
  <Input
    keyboardType="email-address"
    autoCapitalize="none"
    autoCorrect={false}
    autoComplete="email"
    textContentType="username"
    {...props}
  />
);
