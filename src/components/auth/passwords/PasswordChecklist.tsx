import { passwordChecklist } from '@/core/rules/password';
import { Caption } from '@/ui/Caption';
import { Stack } from '@/ui/Stack';

interface PasswordChecklistProps {
  password: string;
  /** The mark of a rule that isn't met yet. */
  unmet?: string;
}

/** What a new password still needs, as it is typed. */
export function PasswordChecklist({ password, unmet = '○' }: PasswordChecklistProps) {
  return (
    <Stack gap="xs">
      {passwordChecklist(password).map(({ key, label, met }) => (
        <Caption key={key} tone={met ? 'success' : undefined} text={`${met ? '✓' : unmet} ${label}`} />
      ))}
    </Stack>
  );
}
