import type { BleCapturedVitals } from '@/components/patient-identity/sensors/captureVitals';
import { SensorsCard } from '@/components/patient-identity/sensors/SensorsCard';
import { useMeasuredSince } from '@/components/patient-identity/sensors/useMeasuredSince';
import { VitalInputs } from '@/components/patient-identity/vitals/VitalInputs';
import { sensedIn, sensorsFor } from '@/components/patient-identity/vitals/vitalsForms';
import { withSensed, withTyped } from '@/components/patient-identity/vitals/vitalTexts';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { useStation, useStationState } from '../station/station';

export function StationVitalsForm() {
  const { get, set } = useStation();
  const { texts, bleToken } = useStationState((state) => state.vitals);
  const areSensorsShown = useStationState((state) => state.areSensorsShown);
  const generation = useStationState((state) => state.generation);

  // A cuff takes half a minute, in which the next patient may have sat down.
  const isCurrent = () => get().generation === generation;
  // Each station that is opened counts its patients anew.
  const sessionId = useStationState(({ session }) => session?.sessionId);
  const since = useMeasuredSince(`station ${sessionId}`);
  const handleBleVitalsCaptured = (captured: BleCapturedVitals) => {
    if (isCurrent())
      set(({ vitals }) => ({ vitals: withSensed(vitals, sensedIn('walkIn', captured), captured.bleToken) }));
  };

  return (
    <Stack>
      <Row between wrap>
        <Text variant="label">Bedside Vitals</Text>
        <Button
          label={areSensorsShown ? 'Hide BLE Sensors' : '⚡ BLE Auto-Fill'}
          variant="outline"
          size="sm"
          fullWidth={false}
          onPress={() => set({ areSensorsShown: !areSensorsShown })}
        />
      </Row>
      {!!bleToken && <StatusBadge label="✓ Hardware Verified (ble_kiosk_verified)" tone="success" dot={false} />}
      {areSensorsShown && (
        <SensorsCard
          types={sensorsFor('walkIn')}
          onVitalsCaptured={handleBleVitalsCaptured}
          since={since}
          isCurrent={isCurrent}
        />
      )}
      <VitalInputs
        form="walkIn"
        texts={texts}
        onType={(name, text) => set(({ vitals }) => ({ vitals: withTyped(vitals, name, text) }))}
      />
    </Stack>
  );
}
