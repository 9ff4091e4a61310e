import { bluetoothControls as radio } from '@/platform/bluetooth.web';

import { BleSensorManager } from './BleSensorManager';
import type { BleSensorDevice } from './sensors';

const CUFF: BleSensorDevice = { id: 'cuff', name: 'BP 7', sensorType: 'bp_cuff', isSimulated: false };

beforeEach(() => {
  jest.useFakeTimers();
  radio.isPresent = true;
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

it('never passes simulated values off as those of a real sensor', async () => {
  const manager = new BleSensorManager();
  manager.enableSimulationMode();
  await expect(manager.captureReading(CUFF)).rejects.toThrow('Switch to Native BLE');
});
