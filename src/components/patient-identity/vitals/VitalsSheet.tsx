import { useEffect, useRef, useState } from 'react';

import { hardwareStamp, type VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { compact } from '@/ui/useFields';

import type { BleCapturedVitals } from '../sensors/captureVitals';
import { SensorsCard } from '../sensors/SensorsCard';
import { PainScore } from './PainScore';
import { unreadableVital } from './typedVitals';
import { VitalInputs } from './VitalInputs';
import { VITALS_FORMS, type VitalName } from './vitalsForms';
import { NO_VITAL_TEXTS, typedSince, withSensed, withTyped, type VitalTexts } from './vitalTexts';

interface VitalsSheetProps {
  visible: boolean;
  onClose: () => void;
  /** Saves, tells the outcome and closes the sheet. False, as `run` gives it after a failure, keeps all that was typed. */
  onSubmit: (vitals: VitalsPayload) => Promise<boolean | void> | void;
  variant?: keyof typeof VITALS_FORMS;
  submitting?: boolean;
}

/**
 * One set of vital signs, typed or read from a sensor. It keeps what it holds while it is closed, so give it the `key`
 * of its patient: then neither a value nor a sensor's late answer reaches the next one.
 */
export function VitalsSheet({
  visible,
  onClose,
  onSubmit,
  variant = 'hospital',
  submitting = false,
}: VitalsSheetProps) {
  const form = VITALS_FORMS[variant];
  const [{ texts, bleToken }, setVitals] = useState<VitalTexts<VitalName>>(NO_VITAL_TEXTS);
  const [painScore, setPainScore] = useState<number>();
  const [notes, setNotes] = useState('');
  const [isScannerOpen, setScannerOpen] = useState(false);
  const { run, busy } = useAction();
  // A reading belongs to the record for which it was asked, and each save begins a new one.
  const [record, setRecord] = useState(0);
  const isCurrent = useStillCurrent(record);
  const isSending = submitting || busy();

  const type = (name: VitalName, text: string) => setVitals((held) => withTyped(held, name, text));
  const handleBleCapture = (captured: BleCapturedVitals) => {
    if (isCurrent()) setVitals((held) => withSensed(held, form.fromSensor(captured), captured.bleToken));
  };
  /** What was typed while it was sent stays for the next record. */
  const startOver = () => {
    setVitals((held) => typedSince(held, texts));
    setPainScore((held) => (held === painScore ? undefined : held));
    setNotes((held) => (held === notes ? '' : held));
    setScannerOpen(false);
    setRecord(record + 1);
  };
  const submit = () => {
    const measured = { ...form.measured(texts), ...compact({ painScore }) };
    void run('save', async () => onSubmit({ ...measured, ...compact({ notes }), ...hardwareStamp(bleToken) }), {
      check: () =>
        unreadableVital(form.rows.flat(), texts) ?? (!Object.keys(measured).length && 'Enter at least one vital'),
      then: (isSaved) => isSaved !== false && startOver(),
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
        {isScannerOpen && <SensorsCard onVitalsCaptured={handleBleCapture} isCurrent={isCurrent} />}
        <VitalInputs rows={form.rows} texts={texts} onType={type} />
        {variant === 'hospital' && <PainScore value={painScore} onChange={setPainScore} />}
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
