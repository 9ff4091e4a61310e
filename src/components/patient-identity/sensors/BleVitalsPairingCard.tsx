import { useState } from 'react';
import { ActivityIndicator } from 'react-native';

import { getErrorMessage } from '@/core/api/errors';
import { bleSensorManager } from '@/core/ble/BleSensorManager';
import { READ_FAILED } from '@/core/ble/NativeBleTransportAdapter';
import { BLE_SENSOR_TYPES, SENSOR_KINDS, type BleSensorDevice, type BleSensorType } from '@/core/ble/sensors';
import { dots } from '@/core/rules/words';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Row } from '@/ui/Row';
import { useAction } from '@/ui/sending/useAction';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { toast } from '@/ui/toast';

import { captureVitals, type BleCapturedVitals } from './captureVitals';

export interface BleVitalsPairingCardProps {
  /** Those for whose readings the form has a field; all unless given. */
  types?: readonly BleSensorType[];
  /** Also told when the card has been closed while a sensor was being read. */
  onVitalsCaptured: (vitals: BleCapturedVitals) => void;
  title?: string;
  /** Since when a measurement is this patient's. */
  since: () => number;
  /** Whether the patient for whom a read began is still being served; else nothing is said of it. */
  isCurrent?: () => boolean;
}

/** Finds the sensors nearby, and fills a form from one of them. */
export function BleVitalsPairingCard(props: BleVitalsPairingCardProps) {
  const {
    types = BLE_SENSOR_TYPES,
    onVitalsCaptured,
    since,
    isCurrent = () => true,
    title = '⚡ Bluetooth Low Energy (BLE) Medical Sensors',
  } = props;
  const [devices, setDevices] = useState<BleSensorDevice[]>([]);
  const [isVerified, setVerified] = useState(false);
  const search = useAction();
  const reading = useAction({ exclusive: true });
  const isScanning = search.busy();
  const isSandbox = useAuthStore((session) => session.isSandbox);

  const list = (device: BleSensorDevice) =>
    setDevices((known) => (known.some(({ id }) => id === device.id) ? known : [...known, device]));
  const scan = () => {
    setDevices([]);
    void search.run('scan', () => scanAWhile(list, types), { fail: 'Failed to start BLE scan.', say: toast.info });
  };

  const fillFrom = async (device: BleSensorDevice) => {
    const vitals = await captureVitals(device, since());
    onVitalsCaptured(vitals);
    return Boolean(vitals.bleToken);
  };
  const read = (device: BleSensorDevice) =>
    reading.run(device.id, () => fillFrom(device), {
      ok: (hasToken) => (isCurrent() ? { message: filledFrom(device, hasToken) } : null),
      word: (failure) => (isCurrent() ? getErrorMessage(failure, READ_FAILED) : null),
      say: toast.info,
      then: setVerified,
      isCurrent,
    });

  const hasRadio = useAuthStore(() => bleSensorManager.isAvailable());
  return (
    <Card gap="md" elevation="none">
      <CardHead
        title={title}
        caption={
          hasRadio
            ? 'Instant GATT reading & hardware token stamping'
            : 'This device has no Bluetooth. Type the values in.'
        }
      >
        {isSandbox && <ModeButton />}
      </CardHead>
      <Button
        label="🔍 Scan for Bluetooth Sensors"
        accessibilityLabel={isScanning ? 'Scanning nearby sensors…' : undefined}
        variant={isScanning ? 'outline' : 'secondary'}
        size="sm"
        loading={isScanning}
        disabled={!hasRadio}
        onPress={scan}
      />
      {isVerified && <StatusBadge label="✓ Hardware Verified" tone="success" />}
      {devices.map(toldApart).map((device) => (
        <SensorRow
          key={device.id}
          device={device}
          isRead={reading.busy(device.id)}
          disabled={reading.busy()}
          onRead={() => void read(device)}
        />
      ))}
      {isScanning && !devices.length && (
        <Row>
          <ActivityIndicator aria-hidden size="small" />
          <Caption grow text="Searching for standard Bluetooth medical devices (GATT 1810, 1809, 1822, 1808)…" />
        </Row>
      )}
    </Card>
  );
}

function ModeButton() {
  const [isSimulated, setSimulated] = useState(() => bleSensorManager.isSimulated());
  const toggle = () => {
    setSimulated(!isSimulated);
    bleSensorManager.enableSimulationMode(!isSimulated);
    toast.info(isSimulated ? 'Native hardware mode enabled' : 'Simulation mode enabled');
  };
  const label = isSimulated ? 'Mode: Simulated' : 'Mode: Native BLE';
  return <Button label={label} variant="outline" size="sm" fullWidth={false} onPress={toggle} />;
}

interface SensorRowProps {
  device: BleSensorDevice;
  isRead: boolean;
  disabled: boolean;
  onRead: () => void;
}

const SensorRow = ({ device, isRead, disabled, onRead }: SensorRowProps) => (
  <Stack role="group" aria-label={device.name}>
    <CardHead
      title={device.name}
      caption={dots(SENSOR_KINDS[device.sensorType].caption, !!device.rssi && `RSSI ${device.rssi} dBm`)}
    >
      <Row>
        {device.isSimulated && <StatusBadge label="Sim" tone="neutral" />}
        <Button
          label="Pair & Read"
          accessibilityLabel={isRead ? 'Reading…' : undefined}
          size="sm"
          fullWidth={false}
          loading={isRead}
          disabled={disabled}
          onPress={onRead}
        />
      </Row>
    </CardHead>
  </Stack>
);

/** Two of one model may be at two beds: the end of the address is printed on most. */
const toldApart = (device: BleSensorDevice, _: number, all: BleSensorDevice[]): BleSensorDevice => {
  const { id, name } = device;
  const hasTwin = all.some((other) => other.id !== id && other.name === name);
  return hasTwin ? { ...device, name: `${name} · ${id.slice(-5)}` } : device;
};

const SCAN_MS = 6_000;

async function scanAWhile(onDevice: (device: BleSensorDevice) => void, types: readonly BleSensorType[]): Promise<void> {
  const stop = await bleSensorManager.scan((device) => types.includes(device.sensorType) && onDevice(device), types);
  await new Promise((done) => setTimeout(done, SCAN_MS));
  stop();
}

const filledFrom = ({ name, sensorType }: BleSensorDevice, isVerified: boolean) =>
  isVerified
    ? `✓ Auto-filled ${name} (${sensorType.replace('_', ' ')}) with hardware verification!`
    : `Values filled in from ${name}.`;
