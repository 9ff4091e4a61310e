import { PermissionsAndroid, Platform, TurboModuleRegistry } from 'react-native';

export interface Advertisement {
  id: string;
  name?: string;
  localName?: string;
  /** The signal's strength in dBm. */
  rssi?: number;
  /** Of standard ones perhaps the short numbers alone, such as "1810". */
  serviceUuids?: string[];
}

export interface Characteristic {
  serviceUuid: string;
  characteristicUuid: string;
}

/** The device's Bluetooth Low Energy radio. Any call may fail, with words for the person. */
export interface BluetoothCentral {
  isPresent: () => boolean;
  /** Of devices that offer one of the services; without any, of all. Gives what ends the scan. */
  scan: (serviceUuids: string[], onFound: (device: Advertisement) => void) => Promise<() => void>;
  connect: (id: string) => Promise<void>;
  disconnect: (id: string) => Promise<void>;
  /** Gives what ends the listening. */
  subscribe: (id: string, to: Characteristic, onPacket: (bytes: number[]) => void) => Promise<() => void>;
  write: (id: string, to: Characteristic, bytes: number[]) => Promise<void>;
}

/** The library's own default listens for half a second in five, and would miss most sensors in a short scan. */
const LOW_LATENCY = 2;
const NO_CONNECTION = 'Could not connect to the sensor. Bring it closer, wake it and try again.';

let isStarted = false;

/** The library throws on import where the build lacks its native side, so it comes with the first use. */
async function load() {
  const { default: radio } = await import('react-native-ble-manager');
  if (!isStarted) await radio.start().catch(failWith('This device has no Bluetooth.'));
  isStarted = true;
  return radio;
}

/** The library fails with bare texts that are meant for a log, such as "Error writing descriptor status=133". */
const failWith = (words: string, cleanUp?: () => void) => (cause: unknown) => {
  cleanUp?.();
  throw new Error(words, { cause });
};

async function askPermission(): Promise<void> {
  const { BLUETOOTH_SCAN, BLUETOOTH_CONNECT, ACCESS_FINE_LOCATION } = PermissionsAndroid.PERMISSIONS;
  // Up to Android 11 a scan counts as finding out where one is.
  const needed = Number(Platform.Version) >= 31 ? [BLUETOOTH_SCAN, BLUETOOTH_CONNECT] : [ACCESS_FINE_LOCATION];
  const answers = await PermissionsAndroid.requestMultiple(needed);
  if (needed.some((permission) => answers[permission] !== 'granted')) {
    throw new Error("Allow Quenmara Pro to find nearby devices in the phone's settings, then scan again.");
  }
}

export const bluetooth: BluetoothCentral = {
  isPresent: () => TurboModuleRegistry.get('BleManager') !== null,

  async scan(serviceUUIDs, onFound) {
    await askPermission();
    const radio = await load();
    await radio.enableBluetooth().catch(failWith('Switch Bluetooth on, then scan again.'));
    const listening = radio.onDiscoverPeripheral(({ id, name, rssi, advertising }) =>
      onFound({ id, name, rssi, localName: advertising.localName, serviceUuids: advertising.serviceUUIDs }),
    );
    const stop = () => {
      listening.remove();
      radio.stopScan().catch(() => {});
    };
    await radio.scan({ serviceUUIDs, scanMode: LOW_LATENCY }).catch(failWith('Failed to start BLE scan.', stop));
    return stop;
  },

  async connect(id) {
    const radio = await load();
    await radio.connect(id).catch(failWith(NO_CONNECTION));
    await radio.retrieveServices(id).catch(failWith(NO_CONNECTION));
  },

  disconnect: async (id) => (await load()).disconnect(id),

  async subscribe(id, { serviceUuid, characteristicUuid }, onPacket) {
    const radio = await load();
    // Before the sensor is asked: one that holds a measurement sends it at once.
    const listening = radio.onDidUpdateValueForCharacteristic(({ peripheral, characteristic, value }) => {
      if (peripheral === id && characteristic === characteristicUuid) onPacket(value);
    });
    const stop = () => listening.remove();
    await radio
      .startNotification(id, serviceUuid, characteristicUuid)
      .catch(failWith('Failed to read sensor data.', stop));
    return stop;
  },

  write: async (id, { serviceUuid, characteristicUuid }, bytes) =>
    (await load()).write(id, serviceUuid, characteristicUuid, bytes),
};
