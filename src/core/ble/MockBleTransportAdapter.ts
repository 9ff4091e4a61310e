import type { BleMeasurement, BleSensorDevice, BleSensorReading, BleSensorType, BleTransportAdapter } from './sensors';

const SENSORS: (Omit<BleSensorDevice, 'isSimulated'> & { measures: BleMeasurement })[] = [
  {
    id: 'sim-bp-01',
    name: 'Quenmara CuffSim-500 (Simulated)',
    sensorType: 'bp_cuff',
    rssi: -58,
    measures: { bp: { systolic: 122, diastolic: 80, pulse: 72, unit: 'mmHg', irregularPulse: false } },
  },
  {
    id: 'sim-spo2-01',
    name: 'Quenmara OxySim-200 (Simulated)',
    sensorType: 'pulse_oximeter',
    rssi: -62,
    measures: { spo2: { oxygenSaturation: 98, pulse: 74, perfusionIndex: 3.4 } },
  },
  {
    id: 'sim-temp-01',
    name: 'Quenmara TempSim-IR (Simulated)',
    sensorType: 'ir_thermometer',
    rssi: -55,
    measures: { temp: { celsius: 36.8, fahrenheit: 98.2 } },
  },
  {
    id: 'sim-glu-01',
    name: 'Quenmara SugarSim-Pro (Simulated)',
    sensorType: 'glucose_meter',
    rssi: -67,
    measures: { glucose: { mgDl: 98, mmolL: 5.4 } },
  },
];

/** Four sensors that always read the same: for training, and where there is no radio. */
export class MockBleTransportAdapter implements BleTransportAdapter {
  readonly connected = new Set<string>();
  private isScanning = false;

  isAvailable(): boolean {
    return true;
  }

  async startScan(onDevice: (device: BleSensorDevice) => void, types: readonly BleSensorType[] = []) {
    this.isScanning = true;
    const wanted = SENSORS.filter(({ sensorType }) => !types.length || types.includes(sensorType));
    const timer = setTimeout(() => {
      if (this.isScanning) wanted.forEach(({ measures, ...device }) => onDevice({ ...device, isSimulated: true }));
    }, 100);
    return () => {
      this.isScanning = false;
      clearTimeout(timer);
    };
  }

  async connect(deviceId: string): Promise<void> {
    this.connected.add(deviceId);
  }

  async disconnect(deviceId: string): Promise<void> {
    this.connected.delete(deviceId);
  }

  async read(deviceId: string, sensorType: BleSensorType): Promise<BleSensorReading> {
    const sensor = SENSORS.find((one) => one.sensorType === sensorType);
    if (!sensor) throw new Error(`Unsupported sensor type: ${sensorType}`);
    return { sensorType, deviceId, timestamp: new Date().toISOString(), ...sensor.measures };
  }

  /** Gives what takes the wish back. */
  async subscribe(deviceId: string, sensorType: BleSensorType, onReading: (reading: BleSensorReading) => void) {
    await this.connect(deviceId);
    const reading = await this.read(deviceId, sensorType);
    const timer = setTimeout(() => onReading(reading), 300);
    return () => clearTimeout(timer);
  }
}
