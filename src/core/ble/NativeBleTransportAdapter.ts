import { within } from '@/core/base/within';
import { CLOCK_TOLERANCE_MS } from '@/core/rules/clinical/takenAt';
import { bluetooth, type BluetoothCentral } from '@/platform/bluetooth';

import {
  BLE_SENSOR_TYPES,
  SENSOR_KINDS,
  sensorTypeOf,
  type BleSensorDevice,
  type BleSensorReading,
  type BleSensorType,
  type BleTransportAdapter,
  type SensorKind,
} from './sensors';

const CONNECTION_LIMIT_MS = 30_000;
/** After that long nothing more is to come. */
const QUIET_MS = 1_000;

export const READ_FAILED = 'Failed to read sensor data.';

const MEASURED_BEFORE =
  'That was measured before you asked, perhaps on somebody else. Measure again, then read it. If this comes back, set the clock of the sensor.';

/** Real sensors, through the device's radio. */
export class NativeBleTransportAdapter implements BleTransportAdapter {
  /** When each sensor's last reading was measured, by its own clock, and since when it was asked for: see `latestOf`. */
  private readonly taken = new Map<string, { at: number; since: number }>();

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
        onDevice({
          id: found.id,
          name,
          sensorType: sensorTypeOf(name, found.serviceUuids),
          rssi: found.rssi,
          isSimulated: false,
        });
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

  /** A sensor of the health profiles answers no read: it sends its measurements to whoever has subscribed. */
  async read(deviceId: string, sensorType: BleSensorType, since = Date.now()): Promise<BleSensorReading> {
    this.requireRadio();
    const timestamp = new Date().toISOString();
    const kind = SENSOR_KINDS[sensorType];
    // As it is now: one who has given up may still be listening, and hears the same.
    const taken = this.taken.get(deviceId);
    const packets = await this.hearOut(deviceId, kind);
    if (!packets.length) throw new Error(READ_FAILED);
    // Whoever asks again for the same patient may have it again; for the next one it is somebody else's.
    const latest = latestOf(packets, kind, since, taken?.since === since ? 0 : taken?.at);
    if (!latest) throw new Error(MEASURED_BEFORE);
    if (latest.at) this.taken.set(deviceId, { at: latest.at, since });
    return { sensorType, deviceId, timestamp, ...kind.measure(latest.packet) };
  }

  /** All that it sends until it is quiet: many a sensor hands over what it has stored first, the oldest at the head. */
  private async hearOut(deviceId: string, kind: SensorKind): Promise<number[][]> {
    const packets: number[][] = [];
    const stops: (() => void)[] = [];
    const listen = async (characteristicUuid: string, onPacket: (packet: number[]) => void) =>
      stops.push(await this.central.subscribe(deviceId, { ...kind, characteristicUuid }, onPacket));
    try {
      await new Promise<void>((done, fail) => {
        const limit = setTimeout(done, kind.limitMs);
        let quiet: ReturnType<typeof setTimeout> | undefined;
        stops.push(() => [limit, quiet].forEach(clearTimeout));
        const hear = (packet: number[]) => {
          packets.push(packet);
          clearTimeout(quiet);
          quiet = setTimeout(done, QUIET_MS);
        };
        const ask = async ({ characteristicUuid, lastRecord }: NonNullable<SensorKind['control']>) => {
          await listen(characteristicUuid, () => {});
          await this.central.write(deviceId, { ...kind, characteristicUuid }, lastRecord);
        };
        listen(kind.characteristicUuid, hear).then(
          // One that has no such way sends by itself.
          () => kind.control && ask(kind.control).catch(() => {}),
          fail,
        );
      });
    } finally {
      stops.forEach((stop) => stop());
    }
    return packets;
  }

  private requireRadio(): void {
    if (!this.isAvailable()) throw new Error('Native BLE is not available.');
  }
}

/**
 * What a sensor has stored it may hand over again: `taken` is the last that was read of it. Sensors know no parts of a
 * second. By a clock that is ahead, such as one that still has its maker's time, also the last patient's measurement seems
 * to come after `since`: what lies in the future is none that can be placed.
 */
const latestOf = (packets: number[][], { takenAt }: SensorKind, since: number, taken = 0) =>
  packets
    .map((packet) => ({ packet, at: takenAt(packet) }))
    .filter(({ at }) => !at || (at > since - 1_000 && at > taken && at < Date.now() + CLOCK_TOLERANCE_MS))
    .sort((one, other) => (one.at ?? 0) - (other.at ?? 0))
    .at(-1);

const inTime = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
  within(CONNECTION_LIMIT_MS, answer, () => new Error(READ_FAILED));
