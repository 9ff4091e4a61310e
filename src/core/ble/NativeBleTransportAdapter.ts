import { within } from '@/core/base/within';
import { bluetooth, type BluetoothCentral } from '@/platform/bluetooth';

import {
  BLE_SENSOR_TYPES,
  SENSOR_KINDS,
  sensorTypeOf,
  type BleSensorDevice,
  type BleSensorReading,
  type BleSensorType,
  type BleTransportAdapter,
} from './sensors';

/** A cuff takes about as long to measure. */
const ANSWER_LIMIT_MS = 30_000;

export const READ_FAILED = 'Failed to read sensor data.';

/** Real sensors, through the device's radio. */
export class NativeBleTransportAdapter implements BleTransportAdapter {
  constructor(private readonly central: BluetoothCentral = bluetooth) {}

  isAvailable(): boolean {
    return this.central.isPresent();
  }

  async startScan(onDevice: (device: BleSensorDevice) => void, types: readonly BleSensorType[] = BLE_SENSOR_TYPES) {
    if (!this.isAvailable()) throw new Error('Native BLE is not available on this platform.');
    const wanted = BLE_SENSOR_TYPES.filter((type) => types.includes(type));
    return this.central.scan(
      wanted.map((type) => SENSOR_KINDS[type].serviceUuid),
      (found) => {
        const name = found.name || found.localName || 'Unknown Sensor';
        onDevice({ id: found.id, name, sensorType: sensorTypeOf(name), rssi: found.rssi, isSimulated: false });
      },
    );
  }

  async connect(deviceId: string): Promise<void> {
    this.requireRadio();
    try {
      await inTime(this.central.connect(deviceId));
    } catch (failure) {
      // A sensor that is left half connected no longer advertises itself.
      void this.disconnect(deviceId);
      throw failure;
    }
  }

  async disconnect(deviceId: string): Promise<void> {
    if (this.isAvailable()) await this.central.disconnect(deviceId).catch(() => {});
  }

  /** A sensor of the health profiles answers no read: it sends its measurement to whoever has subscribed. */
  async read(deviceId: string, sensorType: BleSensorType): Promise<BleSensorReading> {
    this.requireRadio();
    const timestamp = new Date().toISOString();
    const kind = SENSOR_KINDS[sensorType];
    let listening: Promise<() => void> | undefined;
    const firstPacket = new Promise<number[]>((deliver, fail) => {
      listening = this.central.subscribe(deviceId, kind, deliver);
      listening.catch(fail);
    });
    try {
      return { sensorType, deviceId, timestamp, ...kind.measure(await inTime(firstPacket)) };
    } finally {
      listening?.then((stop) => stop()).catch(() => {});
    }
  }

  private requireRadio(): void {
    if (!this.isAvailable()) throw new Error('Native BLE is not available.');
  }
}

const inTime = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
  within(ANSWER_LIMIT_MS, answer, () => new Error(READ_FAILED));
