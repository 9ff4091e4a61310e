import { careStationApi } from '@/core/api/endpoints/careStations';
import { fieldsOf, text } from '@/core/base/readers';
import { within } from '@/core/base/within';
import { bleSensorManager } from '@/core/ble/BleSensorManager';
import { READ_FAILED } from '@/core/ble/NativeBleTransportAdapter';
import type { BleMeasurement, BleSensorDevice } from '@/core/ble/sensors';

/** What a sensor has measured, as the texts of a form. */
export interface BleCapturedVitals {
  /** "122/80" */
  bp?: string;
  hr?: string;
  spo2?: string;
  temp?: string;
  /** In mmol/L. */
  glucose?: string;
  /** The server's word that a real sensor was read. */
  bleToken?: string;
}

const TOKEN_WAIT_MS = 10_000;

/** `since`: what was measured before is somebody else's. */
export async function captureVitals(device: BleSensorDevice, since: number): Promise<BleCapturedVitals> {
  const values = asTexts(await bleSensorManager.captureReading(device, since));
  if (!Object.keys(values).length) throw new Error(READ_FAILED);
  const bleToken = device.isSimulated ? undefined : await askForToken();
  return bleToken ? { ...values, bleToken } : values;
}

function asTexts({ bp, spo2, temp, glucose }: BleMeasurement): BleCapturedVitals {
  const pulse = bp?.pulse || spo2?.pulse;
  return {
    ...(bp && { bp: `${bp.systolic}/${bp.diastolic}` }),
    ...(pulse && { hr: String(pulse) }),
    ...(spo2 && { spo2: String(spo2.oxygenSaturation) }),
    ...(temp && { temp: String(temp.celsius) }),
    ...(glucose && { glucose: String(glucose.mmolL) }),
  };
}

/** The values are good without it: neither a refusal nor a dead spot on the ward may hold them back. */
const askForToken = (): Promise<string | undefined> =>
  within(TOKEN_WAIT_MS, careStationApi.requestBleToken(), () => new Error('No hardware token in time')).then(
    (answer) => text(fieldsOf(answer).token),
    () => undefined,
  );
