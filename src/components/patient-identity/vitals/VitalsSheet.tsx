import { useEffect, useRef, useState } from 'react';

import { notesOf } from '@/core/rules/clinical/takenAt';
import { hardwareStamp, type VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { fieldsIn, VITAL_SIGNS, type VitalName } from '@/core/rules/clinical/vitalSigns';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { briefly } from '@/ui/sending/briefly';
import { UnsentReadings } from '@/ui/sending/UnsentReadings';
import { type ActionWords, useAction } from '@/ui/sending/useAction';
import { useMeasured } from '@/ui/sending/useMeasured';
import { compact } from '@/ui/sending/useFields';
import { useUnsent } from '@/ui/sending/useUnsent';
import { Sheet } from '@/ui/sheets/Sheet';
import { Stack } from '@/ui/Stack';

import type { BleCapturedVitals } from '../sensors/captureVitals';
import { SensorsCard } from '../sensors/SensorsCard';
import { useMeasuredSince } from '../sensors/useMeasuredSince';
import { VitalInputs } from './VitalInputs';
import { sensedIn, sensorsFor, unreadableIn, vitalsIn } from './vitalsForms';
import { NO_VITAL_TEXTS, typedSince, withSensed, withTyped, type VitalTexts } from './vitalTexts';

/** What was measured at one moment. */
interface Taken {
  vitals: VitalsPayload;
  words: string;
}

interface VitalsSheetProps<Answer> extends ActionWords<Answer> {
  visible: boolean;
  onClose: () => void;
  /** Whose vitals they are, such as `resident 7`: those that got no answer wait there, apart from the next ones. */
  subject: string;
  send: (vitals: VitalsPayload) => Promise<Answer>;
  variant?: 'hospital' | 'carehome';
}

/**
 * One set of vital signs, typed or read from a sensor. It keeps what it holds while it is closed, so give it the `key`
 * of its patient: then neither a value nor a sensor's late answer reaches the next one.
 */
export function VitalsSheet<Answer>(props: VitalsSheetProps<Answer>) {
  const { visible, onClose, subject, send, variant = 'hospital', ...words } = props;
  // Left with what it holds, it is there again, but not for a round later on.
  const [{ texts, bleToken }, setVitals] = useMeasured<VitalTexts>(undefined, NO_VITAL_TEXTS, visible);
  const [notes, setNotes] = useMeasured(undefined, '', visible);
  const [isScannerOpen, setScannerOpen] = useState(false);
  const action = useAction();
  const isSending = action.busy('save');
  const unsent = useUnsent<Taken, Answer>(`vitals of ${subject}`, {
    write: ({ vitals }, at) => send({ ...vitals, ...compact({ notes: notesOf(at, vitals.notes) }) }),
    describe: ({ words: measured }) => measured,
    action,
    words,
  });
  // A reading belongs to the record for which it was asked, and each save begins a new one.
  const [record, setRecord] = useState(0);
  const isCurrent = useStillCurrent(record);
  const since = useMeasuredSince(`${subject} ${record}`, visible);

  const type = (name: VitalName, text: string) => setVitals((held) => withTyped(held, name, text));
  const handleBleCapture = (captured: BleCapturedVitals) => {
    if (isCurrent()) setVitals((held) => withSensed(held, sensedIn(variant, captured), captured.bleToken));
  };
  /** What was typed while it was sent stays for the next record. */
  const startOver = () => {
    setVitals((held) => typedSince(held, texts));
    setNotes((held) => (held === notes ? '' : held));
    setScannerOpen(false);
    setRecord(record + 1);
  };
  const submit = () => {
    const measured = vitalsIn(variant, texts);
    const taken = {
      vitals: { ...measured, ...compact({ notes }), ...hardwareStamp(bleToken) },
      words: dots(...fieldsIn(variant).map((name) => texts[name] && `${VITAL_SIGNS[name].label}: ${texts[name]}`)),
    };
    void action.run('save', () => unsent.send(taken, startOver), {
      ...words,
      check: () =>
        unreadableIn(variant, texts) ||
        (!Object.keys(measured).length && 'Enter at least one vital') ||
        words.check?.(),
      then: async (answer) => {
        await briefly(() => words.then?.(answer));
        onClose();
      },
    });
  };

  return (
    <Sheet
      visible={visible}
      onClose={onClose}
      title="Record vitals"
      locked={isSending}
      footer={<Button label="Save vitals" size="lg" loading={isSending} onPress={submit} />}
    >
      <Stack>
        <UnsentReadings readings={unsent.unsent} />
        <Row between wrap>
          <Button
            label={isScannerOpen ? 'Hide Bluetooth Scanner' : '⚡ Auto-Fill via BLE Sensor'}
            variant="outline"
            size="sm"
            fullWidth={false}
            onPress={() => setScannerOpen(!isScannerOpen)}
          />
          {!!bleToken && <Caption text="✓ BLE Verified" tone="success" />}
        </Row>
        {isScannerOpen && (
          <SensorsCard
            types={sensorsFor(variant)}
            onVitalsCaptured={handleBleCapture}
            since={since}
            isCurrent={isCurrent}
          />
        )}
        <VitalInputs form={variant} texts={texts} onType={type} />
        <Input label="Notes (optional)" multiline value={notes} onChangeText={setNotes} />
      </Stack>
    </Sheet>
  );
}

/** Also false once the patient's sheet is gone: a reading that is dropped must not be announced over the next one's. */
function useStillCurrent(record: number): () => boolean {
  const current = useRef<number>(undefined);
  useEffect(() => {
    current.current = record;
    return () => {
      current.current = undefined;
    };
  }, [record]);
  return () => current.current === record;
}
