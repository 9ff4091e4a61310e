import { useAuthStore } from '@/core/session/authStore';
import { bluetoothControls as radio } from '@/platform/bluetooth.web';

import { BleSensorManager } from './BleSensorManager';
import type { BleSensorDevice } from './sensors';

const CUFF: BleSensorDevice = { id: 'cuff', name: 'BP 7', sensorType: 'bp_cuff', isSimulated: false };

beforeEach(() => {
  jest.useFakeTimers();
  radio.isPresent = true;
  useAuthStore.setState({ isSandbox: false });
});

it('tells the kind of a real sensor by its name', async () => {
  radio.nearby = ['Thermo BP', 'Temp Pulse', 'Blood Sugar Meter', undefined].map((localName) => ({
    id: 'a',
    localName,
  }));
  const found: string[] = [];
  await new BleSensorManager().scan(({ sensorType }) => found.push(sensorType));
  expect(found).toEqual(['bp_cuff', 'pulse_oximeter', 'glucose_meter', 'bp_cuff']);
});

it('lets go of a sensor that stays silent for 30 seconds', async () => {
  const reading = expect(new BleSensorManager().captureReading(CUFF)).rejects.toThrow('Failed to read sensor data.');
  await jest.advanceTimersByTimeAsync(29_000);
  expect(radio.connected.has('cuff')).toBe(true);
  await jest.advanceTimersByTimeAsync(1_000);
  await reading;
  expect([radio.connected.size, radio.isHeard()]).toEqual([0, false]);
});

it('has simulated sensors in the sandbox only', async () => {
  radio.isPresent = false;
  const manager = new BleSensorManager();
  manager.enableSimulationMode();
  const read = () => manager.captureReading({ ...CUFF, isSimulated: true });
  expect([manager.isSimulated(), manager.isAvailable()]).toEqual([false, false]);
  await expect(manager.scan(() => {})).rejects.toThrow('Native BLE is not available');
  await expect(read()).rejects.toThrow('for the sandbox');
  useAuthStore.setState({ isSandbox: true });
  expect(await read()).toMatchObject({ bp: { systolic: 122 } });
});

it('never passes simulated values off as those of a real sensor', async () => {
  useAuthStore.setState({ isSandbox: true });
  const manager = new BleSensorManager();
  manager.enableSimulationMode();
  await expect(manager.captureReading(CUFF)).rejects.toThrow('Switch to Native BLE');
});
