import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Pressable } from '@/ui/Pressable';
import { Text } from '@/ui/Text';

interface ToggleProps {
  isOn: boolean;
  /** What holds while it is on, and while it is off. */
  on: string;
  off?: string;
  note?: string;
  onChange: (isOn: boolean) => void;
}

/** A switch that says in words what holds now: these decide whether a pharmacist sees the prescription. */
export const Toggle = ({ isOn, on, off = on, note, onChange }: ToggleProps) => (
  <Pressable role="switch" aria-label={on} aria-checked={isOn} accessibilityHint={note} onPress={() => onChange(!isOn)}>
    <Card elevation="none" gap="xs" tone={isOn ? 'success' : undefined}>
      <Text variant="label" tone={isOn ? 'success' : undefined}>
        {isOn ? `✓ ${on}` : `○ ${off}`}
      </Text>
      <Caption text={note} />
    </Card>
  </Pressable>
);
