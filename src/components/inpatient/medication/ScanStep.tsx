import { CodeCamera } from '@/components/shared/CodeCamera';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Text } from '@/ui/Text';

import type { MedicationAdministration } from './medication';
import type { BedsideCheck } from './useBedsideCheck';

const STEPS = {
  wristband: {
    title: 'Step 1 of 4',
    instruction: 'Scan the active admission wristband.',
    types: ['qr'],
    field: 'Wristband presentation code',
    button: 'Verify wristband',
  },
  package: {
    title: 'Step 2 of 4',
    instruction: 'Scan the GS1 DataMatrix or GS1-128 code on the exact prepared package.',
    types: ['datamatrix', 'code128'],
    field: 'GS1 package code',
    button: 'Continue with package',
  },
} as const;

interface ScanStepProps {
  check: BedsideCheck;
  step: keyof typeof STEPS;
  medication: MedicationAdministration;
}

export function ScanStep({ check, step, medication }: ScanStepProps) {
  const { entries, enter, online, isBusy, failure, processCode } = check;
  const { title, instruction, types, field, button } = STEPS[step];
  const { drugName = 'Medication', dosage = 'Dose not recorded', route = 'Route not recorded' } = medication;
  const submit = () => void processCode(entries.code);
  return (
    <>
      <Card gap="xs" elevation="none">
        <Text variant="label" tone="primary" aria-live="polite">
          {title}
        </Text>
        <Text>{instruction}</Text>
        <Text strong>{dots(drugName, dosage, route)}</Text>
      </Card>
      <CodeCamera
        types={types}
        onCode={processCode}
        // The wristband is still before it: another scan would take away why the last one was refused.
        paused={isBusy || !!failure}
        height={240}
        caption={isBusy ? 'Verifying securely…' : instruction}
        off={!online && 'Reconnect before scanning.'}
        absent="No camera is available. Use the hardware-scanner field below."
        denied="Camera permission is required for scanning."
      />
      <Card title="Manual / connected hardware scanner" gap="md" elevation="none">
        <Input
          label={field}
          helperText="A connected barcode scanner can type here and submit automatically."
          autoCapitalize="none"
          autoCorrect={false}
          submitBehavior="submit"
          value={entries.code}
          onChangeText={(code) => enter({ code })}
          onSubmitEditing={submit}
        />
        <Button label={button} loading={isBusy} disabled={!entries.code.trim() || !online} onPress={submit} />
      </Card>
    </>
  );
}
