/** A 16-bit number of the Bluetooth SIG on its base UUID. */
const standard = (number: string) => `0000${number}-0000-1000-8000-00805f9b34fb`;

export const BLE_GATT_PROFILES = {
  bloodPressure: {
    serviceUuid: standard('1810'),
    measurementCharUuid: standard('2a35'),
    intermediateCuffCharUuid: standard('2a36'),
  },
  pulseOximeter: {
    serviceUuid: standard('1822'),
    spotCheckCharUuid: standard('2a5e'),
    continuousCharUuid: standard('2a5f'),
  },
  thermometer: {
    serviceUuid: standard('1809'),
    measurementCharUuid: standard('2a1c'),
  },
  glucose: {
    serviceUuid: standard('1808'),
    measurementCharUuid: standard('2a18'),
    contextCharUuid: standard('2a34'),
    racpCharUuid: standard('2a52'),
  },
  /** Makers' private services, each with a way in for commands and a way out for what it measures. */
  oem: {
    viatom_lepu: {
      serviceUuid: '14839ac4-7d7e-415c-9a42-167340cf2339',
      writeCharUuid: '8b00ace7-eb0b-49b0-bbe9-9aee0a26e1a3',
      notifyCharUuid: '0734594a-a8e7-4b1a-a6b1-cd5243059a57',
    },
    berry: {
      serviceUuid: '49535343-fe7d-4ae5-8fa9-9fafd205e455',
      writeCharUuid: '49535343-8841-43f4-a8d4-ecbe34729bb3',
      notifyCharUuid: '49535343-1e4d-4bd9-ba61-23c647249616',
    },
    bioland: {
      serviceUuid: standard('fff0'),
      writeCharUuid: standard('fff2'),
      notifyCharUuid: standard('fff1'),
    },
    jumper: {
      serviceUuid: 'cdeacb80-5235-4c07-8846-93a37ee6b86d',
      writeCharUuid: 'cdeacb82-5235-4c07-8846-93a37ee6b86d',
      notifyCharUuid: 'cdeacb81-5235-4c07-8846-93a37ee6b86d',
    },
  },
} as const;
