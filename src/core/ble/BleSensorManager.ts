import { MockBleTransportAdapter } from './MockBleTransportAdapter';
import { NativeBleTransportAdapter } from './NativeBleTransportAdapter';
import type { BleSensorDevice, BleSensorReading, BleSensorType, BleTransportAdapter } from './sensors';

/** The app's way to vital-sign sensors: real ones where there is a radio, else, or when asked to, simulated ones. */
export class BleSensorManager {
  private static instance?: BleSensorManager;
  private transport = nativeOrSimulated();
  private isSimulationExplicit = false;

  static getInstance(): BleSensorManager {
    return (BleSensorManager.instance ??= new BleSensorManager());
  }

  setTransport(transport: BleTransportAdapter): void {
    this.transport = transport;
  }

  enableSimulationMode(isOn = true): void {
    this.isSimulationExplicit = isOn;
    this.transport = isOn ? new MockBleTransportAdapter() : nativeOrSimulated();
  }

  isSimulated(): boolean {
    const { transport } = this;
    return this.isSimulationExplicit || transport instanceof MockBleTransportAdapter || !transport.isAvailable();
  }

  /** Gives what ends the scan. */
  scan(onDevice: (device: BleSensorDevice) => void, types?: readonly BleSensorType[]): Promise<() => void> {
    return this.transport.startScan(onDevice, types);
  }

  async captureReading({ id, sensorType, isSimulated }: BleSensorDevice): Promise<BleSensorReading> {
    const { transport } = this;
    // A real sensor stays listed when simulation is switched on, and made-up values would pass for its own.
    if (!isSimulated && transport instanceof MockBleTransportAdapter) {
      throw new Error('Switch to Native BLE to read this sensor.');
    }
    await transport.connect(id);
    try {
      return await transport.read(id, sensorType);
    } finally {
      await transport.disconnect(id).catch(() => {});
    }
  }
}

function nativeOrSimulated(): BleTransportAdapter {
  const native = new NativeBleTransportAdapter();
  return native.isAvailable() ? native : new MockBleTransportAdapter();
}

export const bleSensorManager = BleSensorManager.getInstance();
