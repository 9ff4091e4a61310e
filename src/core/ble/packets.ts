/** The measurements of the Bluetooth health profiles. A packet that can't be used gives null; none throws. */
import { decodeIeee11073Float, decodeIeee11073Sfloat, wholeAt, type Bytes } from './ieee11073';

type Packet = Bytes | null | undefined;

const MMHG_PER_KPA = 7.50062;
const MG_DL_PER_MMOL_L = 18.018;
const TIME_STAMP = 7;

export function parseBleBloodPressurePacket(bytes: Packet) {
  if (!bytes || bytes.length < 7) return null;
  const [isKpa, hasTime, hasPulse, hasUser, hasStatus] = flagsOf(bytes);
  const pressureAt = (offset: number) => rounded(sfloatAt(bytes, offset) * (isKpa ? MMHG_PER_KPA : 1));
  const systolic = pressureAt(1);
  const diastolic = pressureAt(3);
  if (systolic === null || diastolic === null) return null;

  const pulseAt = 7 + (hasTime ? TIME_STAMP : 0);
  const statusAt = pulseAt + (hasPulse ? 2 : 0) + (hasUser ? 1 : 0);
  const status = hasStatus ? (wholeAt(bytes, statusAt, 2) ?? 0) : 0;
  return {
    systolic,
    diastolic,
    meanArterialPressure: pressureAt(5),
    heartRate: hasPulse ? rounded(sfloatAt(bytes, pulseAt)) : null,
    irregularPulseDetected: (status & 0x0004) !== 0,
    unit: 'mmHg' as const,
  };
}

export function parseBlePulseOximeterPacket(bytes: Packet) {
  if (!bytes) return null;
  const [hasTime, hasStatus, hasSensorStatus, hasAmplitude] = flagsOf(bytes);
  const oxygenSaturation = rounded(sfloatAt(bytes, 1));
  const heartRate = rounded(sfloatAt(bytes, 3));
  if (oxygenSaturation === null || heartRate === null) return null;

  const amplitudeAt = 5 + (hasTime ? TIME_STAMP : 0) + (hasStatus ? 2 : 0) + (hasSensorStatus ? 3 : 0);
  const amplitude = hasAmplitude ? sfloatAt(bytes, amplitudeAt) : NaN;
  return { oxygenSaturation, heartRate, perfusionIndex: amplitude > 0 && amplitude <= 25 ? tenths(amplitude) : null };
}

export function parseBleThermometerPacket(bytes: Packet) {
  if (!bytes) return null;
  const [isFahrenheit] = flagsOf(bytes);
  const degrees = decodeIeee11073Float(bytes, 1);
  if (!Number.isFinite(degrees)) return null;

  const temperatureCelsius = tenths(isFahrenheit ? (degrees - 32) * (5 / 9) : degrees);
  return { temperatureCelsius, temperatureFahrenheit: tenths((temperatureCelsius * 9) / 5 + 32) };
}

export function parseBleGlucosePacket(bytes: Packet) {
  if (!bytes) return null;
  const [hasTimeOffset, hasConcentration, isMolar] = flagsOf(bytes);
  const concentration = hasConcentration ? sfloatAt(bytes, hasTimeOffset ? 12 : 10) : NaN;
  if (!(concentration > 0)) return null;

  // The profile counts in kg/L or mol/L, of which no blood holds a whole one: such a meter sends the usual units.
  const isPerLitre = concentration < 1;
  if (isMolar) {
    const glucoseMmolL = tenths(isPerLitre ? concentration * 1000 : concentration);
    return { glucoseMgDl: Math.round(glucoseMmolL * MG_DL_PER_MMOL_L), glucoseMmolL };
  }
  const glucoseMgDl = Math.round(isPerLitre ? concentration * 100_000 : concentration);
  return { glucoseMgDl, glucoseMmolL: tenths(glucoseMgDl / MG_DL_PER_MMOL_L) };
}

/** When it was measured, by the sensor's own clock, in epoch milliseconds. Nothing where it doesn't say. */
export const timeOfPacket = {
  bloodPressure: (bytes: Bytes) => (flagsOf(bytes)[1] ? timeAt(bytes, 7) : undefined),
  pulseOximeter: (bytes: Bytes) => (flagsOf(bytes)[0] ? timeAt(bytes, 5) : undefined),
  thermometer: (bytes: Bytes) => (flagsOf(bytes)[1] ? timeAt(bytes, 5) : undefined),
  /** Its clock stays as it was; how far the person has put it forward or back stands behind it. */
  glucose: (bytes: Bytes) => timeAt(bytes, 3, flagsOf(bytes)[0] ? wholeAt(bytes, 10, 2) : 0),
};

function timeAt(bytes: Bytes, offset: number, minutesOn = 0): number | undefined {
  const year = wholeAt(bytes, offset, 2);
  const [month = 0, day, hours, minutes = 0, seconds] = Array.from(bytes).slice(offset + 2, offset + TIME_STAMP);
  // A sensor whose clock was never set says 0.
  if (!year || !month || !day) return undefined;
  return new Date(year, month - 1, day, hours, minutes + ((minutesOn << 16) >> 16), seconds).getTime();
}

/** The first byte's bits, the lowest first. */
const flagsOf = (bytes: Bytes) => Array.from({ length: 8 }, (_, bit) => (((bytes[0] ?? 0) >> bit) & 1) === 1);

function sfloatAt(bytes: Bytes, offset: number): number {
  const word = wholeAt(bytes, offset, 2);
  return word === undefined ? NaN : decodeIeee11073Sfloat(word);
}

const rounded = (value: number) => (Number.isFinite(value) ? Math.round(value) : null);
const tenths = (value: number) => Math.round(value * 10) / 10;
