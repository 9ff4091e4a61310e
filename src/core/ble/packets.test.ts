import { decodeIeee11073Float, decodeIeee11073Sfloat } from './ieee11073';
import {
  parseBleBloodPressurePacket,
  parseBleGlucosePacket,
  parseBlePulseOximeterPacket,
  parseBleThermometerPacket,
} from './packets';
import { buildAuthenticatedBleStartCommand, bytesToHex, hexToBytes } from './startCommand';

const TIME = 'EA07 0C 1A 0A 1E 00';

it('decodes signed mantissas and exponents, and none of the special values', () => {
  expect([0x0078, 0xf072, 0x17ff, 0x1800].map(decodeIeee11073Sfloat)).toEqual([120, 11.4, 20470, -20480]);
  expect([0x07ff, 0x0800, 0x07fe, 0x0802, 0x0801].map(decodeIeee11073Sfloat)).toEqual(Array(5).fill(NaN));
  const floats = ['6D0100FF', 'FFFFFF01', 'FFFF7F00', '00008000', '6D0100'];
  expect(floats.map((hex) => decodeIeee11073Float(hexToBytes(hex)))).toEqual([36.5, -10, NaN, NaN, NaN]);
});

const pressure = parseBleBloodPressurePacket;
const oximeter = parseBlePulseOximeterPacket;

it.each([
  ['mmHg', pressure, '00 7800 5000 5D00', { systolic: 120, diastolic: 80, meanArterialPressure: 93, heartRate: null }],
  ['kPa', pressure, '01 A0F0 6BF0 FF07', { systolic: 120, diastolic: 80, meanArterialPressure: null }],
  ['every option', pressure, `1E 7800 5000 5D00 ${TIME} 4800 01 0400`, { heartRate: 72, irregularPulseDetected: true }],
  ['a pulse that is promised and missing', pressure, '04 7800 5000 5D00', { systolic: 120, heartRate: null }],
  ['no systolic', pressure, '00 FF07 5000 5D00', null],
  ['SpO₂ alone', oximeter, '00 6200 4A00', { oxygenSaturation: 98, heartRate: 74, perfusionIndex: null }],
  ['perfusion behind every option', oximeter, `0F 6200 4A00 ${TIME} 0000 000000 22F0`, { perfusionIndex: 3.4 }],
  ['impossible perfusion', oximeter, '08 6200 4A00 1A00', { perfusionIndex: null }],
  ['Celsius', parseBleThermometerPacket, '00 6D0100FF', { temperatureCelsius: 36.5, temperatureFahrenheit: 97.7 }],
  ['Fahrenheit', parseBleThermometerPacket, '01 DA0300FF', { temperatureCelsius: 37, temperatureFahrenheit: 98.6 }],
  ['kg/L', parseBleGlucosePacket, `02 0100 ${TIME} 5FB0 11`, { glucoseMgDl: 95, glucoseMmolL: 5.3 }],
  [
    'mol/L behind an offset',
    parseBleGlucosePacket,
    `07 0100 ${TIME} 0000 36C0`,
    { glucoseMgDl: 97, glucoseMmolL: 5.4 },
  ],
  ['no concentration', parseBleGlucosePacket, `00 0100 ${TIME} 5FB0`, null],
])('reads a packet with %s', (_, parse, hex, expected) => {
  expect(parse(hexToBytes(hex))).toEqual(expected && expect.objectContaining(expected));
});

it.each([
  [pressure, '00 7800 5000 5D00'],
  [oximeter, '00 6200 4A00'],
  [parseBleThermometerPacket, '00 6D0100FF'],
  [parseBleGlucosePacket, `02 0100 ${TIME} 5FB0`],
])('makes nothing of a packet that ends early', (parse, hex) => {
  const whole = hexToBytes(hex);
  whole.forEach((_, length) => expect(parse(whole.slice(0, length))).toBeNull());
});

it('gives a start command only for a live token and a whole frame', () => {
  const grant = { measurementToken: 'a.b', bleStartCommandHex: '0a:1b:ff' };
  const start = (changed: object) => () => buildAuthenticatedBleStartCommand({ ...grant, ...changed });
  expect(bytesToHex(start({})())).toBe('0A1BFF');
  expect(start({ measurementToken: 'ab' })).toThrow(/^AUTH_SESSION_REQUIRED/);
  expect(start({ expiresAt: new Date().toISOString() })).toThrow(/^MEASUREMENT_TOKEN_EXPIRED/);
  expect(start({ bleStartCommandHex: '0a1b' })).toThrow(/^INVALID_BLE_COMMAND_FRAME/);
  expect(start({ bleStartCommandHex: 'zzzzzz' })).toThrow('Invalid hex frame');
});
