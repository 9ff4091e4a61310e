import { authStore } from '@/core/session/authStore';

import { MockBleTransportAdapter } from './MockBleTransportAdapter';
import { NativeBleTransportAdapter } from './NativeBleTransportAdapter';
import type { BleSensorDevice, BleSensorReading, BleSensorType, BleTransportAdapter } from './sensors';

/**
 * The app's way to vital-sign sensors. Simulated ones are for practice: no made-up value may reach a live chart, so they
 * are there in the sandbox only, where there is no radio or when they are asked for.
 */
export class BleSensorManager {
  private static instance?: BleSensorManager;
  private readonly native: BleTransportAdapter = new NativeBleTransportAdapter();
  private readonly simulated = new MockBleTransportAdapter();
  private given?: BleTransportAdapter;
  private isSimulationExplicit = false;

  static getInstance(): BleSensorManager {
    return (BleSensorManager.instance ??= new BleSensorManager());
  }

  setTransport(transport: BleTransportAdapter): void {
    this.given = transport;
  }

  enableSimulationMode(isOn = true): void {
    this.isSimulationExplicit = isOn;
    this.given = undefined;
  }

  isSimulated(): boolean {
    return this.transport() instanceof MockBleTransportAdapter;
  }

  isAvailable(): boolean {
    return this.transport().isAvailable();
  }

  /** Gives what ends the scan. */
  scan(onDevice: (device: BleSensorDevice) => void, types?: readonly BleSensorType[]): Promise<() => void> {
    return this.transport().startScan(onDevice, types);
  }

  /** Of what was measured since then, in epoch milliseconds; from now on unless given. */
  async captureReading(
    { id, sensorType, isSimulated }: BleSensorDevice,
    since = Date.now(),
  ): Promise<BleSensorReading> {
    const transport = this.transport();
    // A sensor stays listed when the mode or the environment changes, and made-up values would pass for its own.
    if (isSimulated !== transport instanceof MockBleTransportAdapter) {
      throw new Error(
        isSimulated ? 'Simulated sensors are for the sandbox.' : 'Switch to Native BLE to read this sensor.',
      );
    }
    await transport.connect(id);
    try {
      return await transport.read(id, sensorType, since);
    } finally {
      await transport.disconnect(id).catch(() => {});
    }
  }

  /** Asked anew each time: people change between sandbox and live while the app runs. */
  private transport(): BleTransportAdapter {
    if (this.given) return this.given;
    const isWanted = this.isSimulationExplicit || !this.native.isAvailable();
    return isWanted && authStore.getState().isSandbox ? this.simulated : this.native;
  }
}

export const bleSensorManager = BleSensorManager.getInstance();
