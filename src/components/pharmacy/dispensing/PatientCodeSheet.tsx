import { Button } from '@/ui/Button';
import { OTPInput } from '@/ui/fields/OTPInput';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

interface PatientCodeSheetProps {
  title: string;
  text: string;
  verb: string;
  code: string;
  busy: boolean;
  onChange: (code: string) => void;
  /** By the button, or by the sixth digit. */
  onConfirm: (code: string) => void;
  onClose: () => void;
}

/** The patient's one-time code, which a controlled medicine asks for. */
export function PatientCodeSheet(props: PatientCodeSheetProps) {
  const { title, text, verb, code, busy, onChange, onConfirm, onClose } = props;
  return (
    <Sheet visible title={title} onClose={onClose}>
      <Stack gap="base">
        <Text muted>{text}</Text>
        <OTPInput value={code} onChange={onChange} onComplete={onConfirm} />
        <Button label={verb} size="lg" loading={busy} disabled={code.length < 6} onPress={() => onConfirm(code)} />
      </Stack>
    </Sheet>
  );
}
