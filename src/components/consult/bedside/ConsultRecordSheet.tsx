import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import { VitalInputs } from '@/components/patient-identity/vitals/VitalInputs';
import { unreadableIn, vitalsIn } from '@/components/patient-identity/vitals/vitalsForms';
import { type BedsideRecord, pocApi, type PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { notesOf } from '@/core/rules/clinical/takenAt';
import { shortVitals } from '@/core/rules/clinical/vitalSigns';
import { formatVitalEntrySummary } from '@/core/rules/clinical/vitals';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';
import { UnsentReadings } from '@/ui/sending/UnsentReadings';
import { useAction } from '@/ui/sending/useAction';
import { useClosed } from '@/ui/sending/useClosed';
import { useMeasured } from '@/ui/sending/useMeasured';
import { useUnsent } from '@/ui/sending/useUnsent';

import { PocComposer } from './PocComposer';
import { pocText } from './pointOfCare';

interface ConsultRecordSheetProps {
  visible: boolean;
  onClose: () => void;
  consultationId: string;
  refresh: () => unknown;
}

const NOTHING_MEASURED = { texts: {} as TypedVitals, tests: [] as PointOfCareTest[] };

/** Vitals and rapid tests from the bedside, for the doctor who has the consultation open. */
export function ConsultRecordSheet(props: ConsultRecordSheetProps) {
  return props.visible && <Bedside key={props.consultationId} {...props} />;
}

function Bedside({ onClose, consultationId, refresh }: ConsultRecordSheetProps) {
  const subject = `bedside ${consultationId}`;
  const [{ texts, tests }, keep] = useMeasured(subject, NOTHING_MEASURED);
  useClosed(subject, () => keep(NOTHING_MEASURED));
  const action = useAction();
  const { run, busy } = action;
  const isLocked = busy('save');
  const words = { ok: 'Added to this patient', fail: 'Could not add records', refresh };
  const { send, unsent } = useUnsent(subject, {
    // The vitals have no notes, and are dated by their arrival.
    write: ({ vitals, pointOfCareTests }: BedsideRecord, at) =>
      pocApi.addToConsult(consultationId, {
        vitals,
        pointOfCareTests: pointOfCareTests?.map((test) => ({ ...test, notes: notesOf(at, test.notes) })),
      }),
    describe: ({ vitals, pointOfCareTests = [] }) =>
      dots(formatVitalEntrySummary(vitals), ...pointOfCareTests.map(pocText)),
    action,
    words,
  });

  const save = () => {
    const vitals = shortVitals(vitalsIn('consultation', texts));
    const record = {
      pointOfCareTests: tests.length ? tests : undefined,
      vitals: Object.keys(vitals).length ? vitals : undefined,
    };
    const isEmpty = !record.pointOfCareTests && !record.vitals;
    void run('save', () => send(record, () => keep(NOTHING_MEASURED)), {
      ...words,
      check: () => unreadableIn('consultation', texts) ?? (isEmpty && 'Add at least one vital or rapid test'),
      then: onClose,
    });
  };

  return (
    <Sheet visible onClose={onClose} title="Add vitals / rapid test" locked={isLocked}>
      <Stack gap="base">
        <Caption text="Push a bedside vital or rapid-test result to the reviewing doctor. All fields are optional." />
        <UnsentReadings readings={unsent} />
        <Section title="Vitals">
          <VitalInputs
            form="consultation"
            texts={texts}
            onType={(name, text) => keep({ tests, texts: { ...texts, [name]: text } })}
          />
        </Section>
        <Section title="Rapid tests">
          <PocComposer tests={tests} onChange={(changed) => keep({ texts, tests: changed })} />
        </Section>
        <Button label="Add to patient" size="lg" loading={isLocked} onPress={save} />
      </Stack>
    </Sheet>
  );
}
