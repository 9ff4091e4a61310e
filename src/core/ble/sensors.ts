import { BLE_GATT_PROFILES } from './gatt';
import type { Bytes } from './ieee11073';
import {
  parseBleBloodPressurePacket,
  parseBleGlucosePacket,
  parseBlePulseOximeterPacket,
  parseBleThermometerPacket,
  timeOfPacket,
} from './packets';

export const BLE_SENSOR_TYPES = ['bp_cuff', 'pulse_oximeter', 'ir_thermometer', 'glucose_meter'] as const;

export type BleSensorType = (typeof BLE_SENSOR_TYPES)[number];

export interface BleSensorDevice {
  id: string;
  name: string;
  sensorType: BleSensorType;
  /** The signal's strength in dBm. */
  rssi?: number;
  isSimulated: boolean;
}

/** The one that belongs to the kind of sensor; none when its packet made no sense. */
export interface BleMeasurement {
  bp?: { systolic: number; diastolic: number; pulse: number | null; unit: 'mmHg'; irregularPulse: boolean };
  spo2?: { oxygenSaturation: number; pulse: number; perfusionIndex: number | null };
  temp?: { celsius: number; fahrenheit: number };
  glucose?: { mgDl: number; mmolL: number };
}

export interface BleSensorReading extends BleMeasurement {
  sensorType: BleSensorType;
  deviceId: string;
  /** When the read began. */
  timestamp: string;
}

export interface BleTransportAdapter {
  isAvailable(): boolean;
  /** Gives what ends the scan. A device may be reported more than once. */
  startScan(onDevice: (device: BleSensorDevice) => void, types?: readonly BleSensorType[]): Promise<() => void>;
  connect(deviceId: string): Promise<void>;
  disconnect(deviceId: string): Promise<void>;
  /** `since`: what was measured before, in epoch milliseconds, is somebody else's. */
  read(deviceId: string, sensorType: BleSensorType, since?: number): Promise<BleSensorReading>;
}

export interface SensorKind {
  caption: string;
  /** What such a device has in its name. */
  keywords: RegExp;
  serviceUuid: string;
  characteristicUuid: string;
  measure: (packet: Bytes) => BleMeasurement;
  takenAt: (packet: Bytes) => number | undefined;
  /** How long it may take until it has sent its measurement. */
  limitMs: number;
  /** Where it is asked for what it has stored, and how: without that it sends nothing. */
  control?: { characteristicUuid: string; lastRecord: number[] };
}

const { bloodPressure, pulseOximeter, thermometer, glucose } = BLE_GATT_PROFILES;

export const SENSOR_KINDS: Record<BleSensorType, SensorKind> = {
  bp_cuff: {
    caption: 'Blood Pressure Cuff (0x1810)',
    keywords: /bp|cuff|pressure/i,
    serviceUuid: bloodPressure.serviceUuid,
    characteristicUuid: bloodPressure.measurementCharUuid,
    takenAt: timeOfPacket.bloodPressure,
    // The cuff has to be inflated first.
    limitMs: 120_000,
    measure(packet) {
      const sent = parseBleBloodPressurePacket(packet);
      if (!sent) return {};
      const { systolic, diastolic, heartRate, unit, irregularPulseDetected } = sent;
      return { bp: { systolic, diastolic, pulse: heartRate, unit, irregularPulse: irregularPulseDetected } };
    },
  },
  pulse_oximeter: {
    caption: 'Pulse Oximeter (0x1822)',
    keywords: /pulse|oxi|spo2/i,
    serviceUuid: pulseOximeter.serviceUuid,
    characteristicUuid: pulseOximeter.spotCheckCharUuid,
    takenAt: timeOfPacket.pulseOximeter,
    limitMs: 30_000,
    measure(packet) {
      const sent = parseBlePulseOximeterPacket(packet);
      if (!sent) return {};
      const { oxygenSaturation, heartRate, perfusionIndex } = sent;
      return { spo2: { oxygenSaturation, pulse: heartRate, perfusionIndex } };
    },
  },
  ir_thermometer: {
    caption: 'IR Thermometer (0x1809)',
    keywords: /temp|thermo/i,
    serviceUuid: thermometer.serviceUuid,
    characteristicUuid: thermometer.measurementCharUuid,
    takenAt: timeOfPacket.thermometer,
    limitMs: 30_000,
    measure(packet) {
      const sent = parseBleThermometerPacket(packet);
      return sent ? { temp: { celsius: sent.temperatureCelsius, fahrenheit: sent.temperatureFahrenheit } } : {};
    },
  },
  glucose_meter: {
    caption: 'Glucometer (0x1808)',
    keywords: /gluco|blood sugar/i,
    serviceUuid: glucose.serviceUuid,
    characteristicUuid: glucose.measurementCharUuid,
    takenAt: timeOfPacket.glucose,
    limitMs: 30_000,
    control: { characteristicUuid: glucose.racpCharUuid, lastRecord: [0x01, 0x06] },
    measure(packet) {
      const sent = parseBleGlucosePacket(packet);
      return sent ? { glucose: { mgDl: sent.glucoseMgDl, mmolL: sent.glucoseMmolL } } : {};
    },
  },
};

/** By what it offers; where it doesn't say, by its name. */
export const sensorTypeOf = (name: string, serviceUuids: readonly string[] = []): BleSensorType =>
  BLE_SENSOR_TYPES.find((type) => serviceUuids.some((uuid) => isSameService(SENSOR_KINDS[type].serviceUuid, uuid))) ??
  BLE_SENSOR_TYPES.find((type) => SENSOR_KINDS[type].keywords.test(name)) ??
  'bp_cuff';

const isSameService = (whole: string, uuid: string) => [whole, whole.slice(4, 8)].includes(uuid.toLowerCase());
