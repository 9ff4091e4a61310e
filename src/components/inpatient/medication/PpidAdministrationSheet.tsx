import { Notice } from '@/ui/Notice';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { ConfirmStep } from './ConfirmStep';
import { ScanStep } from './ScanStep';
import { SignOffStep } from './SignOffStep';
import { type BedsideDose, useBedsideCheck } from './useBedsideCheck';

/** The four steps at the bedside before a dose is recorded. Mounted for one dose, and only while the chart is writable. */
export function PpidAdministrationSheet(dose: BedsideDose) {
  const check = useBedsideCheck(dose);
  const { stage, failure } = check;
  return (
    <Sheet visible onClose={dose.onClose} title="Bedside medication safety" page={failure ? 'failure' : stage.step}>
      <Stack>
        <OfflineBanner
          offline={!check.online}
          message="Medication verification and administration are blocked offline."
        />
        {failure && (
          <Notice
            tone="danger"
            text={`⛔ ${failure.title}`}
            button={{ label: 'Repeat all checks', onPress: check.reset }}
          >
            <Text>{failure.text}</Text>
          </Notice>
        )}
        {(stage.step === 'wristband' || stage.step === 'package') && (
          <ScanStep check={check} step={stage.step} medication={dose.medication} />
        )}
        {stage.step === 'confirm' && <ConfirmStep check={check} start={stage.start} />}
        {stage.step === 'verified' && (
          <SignOffStep check={check} authorization={stage.authorization} onCancel={dose.onClose} />
        )}
      </Stack>
    </Sheet>
  );
}
