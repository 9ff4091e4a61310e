import type * as native from './bluetooth';
import { controllable } from './testDevice';

const listeners = new Set<{ id: string; onPacket: (bytes: number[]) => void }>();

/** A browser has no radio of ours: whether there is one, what is near and what it sends is up to the test. */
export const bluetoothControls = controllable('bluetooth', {
  isPresent: false,
  nearby: [] as native.Advertisement[],
  connected: new Set<string>(),
  written: [] as number[][],
  isHeard: () => listeners.size > 0,
  send: (id: string, bytes: number[]) => listeners.forEach((one) => one.id === id && one.onPacket(bytes)),
});

export const bluetooth: typeof native.bluetooth = {
  isPresent: () => bluetoothControls.isPresent,
  async scan(_, onFound) {
    bluetoothControls.nearby.forEach((device) => onFound(device));
    return () => {};
  },
  connect: async (id) => void bluetoothControls.connected.add(id),
  disconnect: async (id) => void bluetoothControls.connected.delete(id),
  async subscribe(id, _, onPacket) {
    const listener = { id, onPacket };
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  write: async (_, __, bytes) => void bluetoothControls.written.push(bytes),
};
