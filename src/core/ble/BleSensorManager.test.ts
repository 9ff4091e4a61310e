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

it('tells the kind of a real sensor by what it offers, else by its name', async () => {
  radio.nearby = ['Thermo BP', 'Temp Pulse', 'Blood Sugar Meter', undefined].map((localName) => ({
    id: 'a',
    localName,
  }));
  radio.nearby.push({ id: 'b', name: 'PO-3230', serviceUuids: ['1822'] });
  const found: string[] = [];
  await new BleSensorManager().scan(({ sensorType }) => found.push(sensorType));
  expect(found).toEqual(['bp_cuff', 'pulse_oximeter', 'glucose_meter', 'bp_cuff', 'pulse_oximeter']);
});

it('lets go of a cuff that stays silent for two minutes', async () => {
  const reading = expect(new BleSensorManager().captureReading(CUFF)).rejects.toThrow('Failed to read sensor data.');
  await jest.advanceTimersByTimeAsync(119_000);
  expect(radio.connected.has('cuff')).toBe(true);
  await jest.advanceTimersByTimeAsync(1_000);
  await reading;
  expect([radio.connected.size, radio.isHeard()]).toEqual([0, false]);
});

const at = (moment: Date) => [
  ...[moment.getFullYear() % 256, moment.getFullYear() >> 8, moment.getMonth() + 1, moment.getDate()],
  ...[moment.getHours(), moment.getMinutes(), moment.getSeconds()],
];
const minutesAgo = (minutes: number) => at(new Date(Date.now() - minutes * 60_000));

it("takes what was measured since it was asked for, not the last patient's", async () => {
  const pressure = (systolic: number, time: number[]) =>
    radio.send('cuff', [time.length ? 2 : 0, systolic, 0, 80, 0, 93, 0, ...time]);
  const manager = new BleSensorManager();
  const read = async (...sent: [systolic: number, time: number[]][]) => {
    const reading = manager.captureReading(CUFF).then(
      ({ bp }) => bp?.systolic,
      (failure: Error) => failure.message,
    );
    await jest.advanceTimersByTimeAsync(40_000);
    sent.forEach((one) => pressure(...one));
    await jest.advanceTimersByTimeAsync(1_000);
    return reading;
  };
  expect(await read([180, minutesAgo(9)], [120, at(new Date(Date.now() + 40_000))], [175, minutesAgo(8)])).toBe(120);
  expect(await read([180, minutesAgo(9)])).toMatch(/Measure again/);
  // By a clock that still has its maker's time.
  expect(await read([180, minutesAgo(9 - 7 * 60)])).toMatch(/Measure again/);
  expect(await read([180, []], [121, []])).toBe(121);
});

it('gives a measurement again for the same patient, and not for the next, though the clock of the sensor is ahead', async () => {
  const manager = new BleSensorManager();
  const pressure = [2, 180, 0, 80, 0, 93, 0, ...at(new Date(Date.now() + 50_000))];
  const since = Date.now();
  const read = async (from?: number) => {
    const reading = manager.captureReading(CUFF, from).then(
      ({ bp }) => bp?.systolic,
      () => 'refused',
    );
    await jest.advanceTimersByTimeAsync(1_000);
    radio.send('cuff', pressure);
    await jest.advanceTimersByTimeAsync(1_000);
    return reading;
  };
  expect([await read(since), await read(since), await read()]).toEqual([180, 180, 'refused']);
});

it('asks a glucose meter for its last record, which it sends to nobody unasked', async () => {
  const meter = { ...CUFF, sensorType: 'glucose_meter' } as const;
  const reading = new BleSensorManager().captureReading(meter);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(radio.written).toEqual([[0x01, 0x06]]);
  radio.send('cuff', [0x02, 1, 0, ...at(new Date()), 0x5f, 0xb0, 0x11]);
  await jest.advanceTimersByTimeAsync(1_000);
  expect(await reading).toMatchObject({ glucose: { mgDl: 95 } });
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
