import { View } from 'react-native';

import { passwordChecklist } from '@/core/rules/password';
import { Text } from '@/ui/Text';
import { useTheme } from '@/ui/theme';

interface PasswordChecklistProps {
  password: string;
  /** The mark of a rule that isn't met yet. */
  unmet?: string;
}

/** What a new password still needs, as it is typed. */
export function PasswordChecklist({ password, unmet = '○' }: PasswordChecklistProps) {
  const { color } = useTheme();
  return (
    <View style={{ gap: 4, paddingHorizontal: 4 }}>
      {passwordChecklist(password).map(({ key, label, met }) => (
        <Text key={key} variant="caption" color={met ? color.success : color.textMuted}>
          {met ? '✓' : unmet} {label}
        </Text>
      ))}
    </View>
  );
}
