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
import { NO_VITAL_TEXTS, withSensed, withTyped, type VitalTexts } from './vitalTexts';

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
  const isCurrent = useStillMounted();

  const type = (name: VitalName, text: string) => setVitals((held) => withTyped(held, name, text));
  const handleBleCapture = (captured: BleCapturedVitals) =>
    setVitals((held) => withSensed(held, form.fromSensor(captured), captured.bleToken));
  const startOver = () => {
    setVitals(NO_VITAL_TEXTS);
    setPainScore(undefined);
    setNotes('');
    setScannerOpen(false);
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
    <Sheet visible={visible} onClose={onClose} title="Record vitals">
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
        <Button label="Save vitals" size="lg" loading={submitting || busy()} onPress={submit} />
      </Stack>
    </Sheet>
  );
}

/** A reading that is dropped with its patient's sheet must not be announced over the next patient's. */
function useStillMounted(): () => boolean {
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return () => isMounted.current;
}
