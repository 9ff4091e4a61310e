import { titleCase } from '@/core/rules/words';
import { Notice } from '@/ui/Notice';
import { OfflineBanner } from '@/ui/OfflineBanner';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { ConfirmStep } from './ConfirmStep';
import { ALREADY_GIVEN, isGiven, isStopped } from './medication';
import { ScanStep } from './ScanStep';
import { SignOffStep } from './SignOffStep';
import { type BedsideCheck, type BedsideDose, useBedsideCheck } from './useBedsideCheck';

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
        {isGiven(dose.medication) ? (
          <Notice tone="warning" text={ALREADY_GIVEN} button={{ label: 'Done', onPress: dose.onClose }} />
        ) : (
          <Steps check={check} {...dose} />
        )}
      </Stack>
    </Sheet>
  );
}

const Steps = ({ check, medication, onClose }: BedsideDose & { check: BedsideCheck }) => {
  const { stage, failure } = check;
  return (
    <>
      {isStopped(medication) && (
        <Notice
          tone="warning"
          text={`The medication record shows this dose as “${titleCase(medication.status)}”. Find out why before you give it.`}
        />
      )}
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
        <ScanStep check={check} step={stage.step} medication={medication} />
      )}
      {stage.step === 'confirm' && <ConfirmStep check={check} start={stage.start} />}
      {stage.step === 'verified' && (
        <SignOffStep check={check} authorization={stage.authorization} onCancel={onClose} />
      )}
    </>
  );
};
