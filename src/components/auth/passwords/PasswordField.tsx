import { useState } from 'react';

import { Input, type InputProps } from '@/ui/fields/Input';
import { Text } from '@/ui/Text';

interface PasswordFieldProps extends Omit<InputProps, 'rightIcon' | 'onRightIconPress' | 'secureTextEntry'> {
  /** A password being chosen: the device's password manager offers a strong one. */
  isNew?: boolean;
  /** Given, the field follows it, so that two fields can share one "Show"; false keeps the password hidden. */
  shown?: boolean;
  /** The "Show" of a field that follows; without it such a field has none. */
  onShow?: (shown: boolean) => void;
}

export function PasswordField({ isNew = false, shown, onShow, ...input }: PasswordFieldProps) {
  const [ownShown, setOwnShown] = useState(false);
  const isShown = shown ?? ownShown;
  const toggle = shown === undefined ? setOwnShown : onShow;
  return (
    <Input
      autoCapitalize="none"
      autoCorrect={false}
      autoComplete={isNew ? 'new-password' : 'current-password'}
      textContentType={isNew ? 'newPassword' : 'password'}
      {...input}
      secureTextEntry={!isShown}
      rightIcon={
        toggle && (
          <Text variant="label" tone="primary">
            {isShown ? 'Hide' : 'Show'}
          </Text>
        )
      }
      onRightIconPress={toggle && (() => toggle(!isShown))}
    />
  );
}
