import type { BleSensorType } from '@/core/ble/sensors';
import { VITAL_FIELDS, type VitalsFormValues, type VitalsPayload } from '@/core/rules/clinical/vitalLevels';
import { compact } from '@/ui/sending/useFields';

import type { BleCapturedVitals } from '../sensors/captureVitals';
import { BEDSIDE_FIELDS, BEDSIDE_SENSORS } from './bedsideFields';
import { typedVital, type VitalField } from './typedVitals';

export type VitalName = keyof VitalsFormValues | 'bloodPressure' | 'weight' | 'bloodSugar';
type Texts = Partial<Record<VitalName, string>>;

interface VitalsForm {
  /** All of them unless given. */
  sensors?: readonly BleSensorType[];
  rows: VitalField<VitalName>[][];
  /** Which of its fields a sensor's reading fills. */
  fromSensor: (captured: BleCapturedVitals) => Texts;
  measured: (texts: Texts) => VitalsPayload;
}

const [temperature, heartRate, systolic, diastolic, respiratoryRate, oxygenSaturation] = VITAL_FIELDS;

const hospital: VitalsForm = {
  sensors: BEDSIDE_SENSORS,
  rows: [
    [temperature, heartRate],
    [systolic, diastolic],
    [respiratoryRate, oxygenSaturation],
  ],
  fromSensor({ bp, hr, temp, spo2 }) {
    const [upper, lower] = bp?.split('/').map((side) => side.trim()) ?? [];
    return { systolic: upper, diastolic: lower, heartRate: hr, temperature: temp, oxygenSaturation: spo2 };
  },
  measured(texts) {
    const sides = [texts.systolic, texts.diastolic].map((side) => side?.trim());
    return compact({
      temperature: typedVital(texts.temperature),
      heartRate: typedVital(texts.heartRate),
      bloodPressure: sides.some(Boolean) ? sides.join('/') : undefined,
      respiratoryRate: typedVital(texts.respiratoryRate),
      oxygenSaturation: typedVital(texts.oxygenSaturation),
    });
  },
};

const carehome: VitalsForm = {
  rows: [
    [{ ...BEDSIDE_FIELDS.bp, key: 'bloodPressure' }],
    [heartRate, temperature],
    [oxygenSaturation, BEDSIDE_FIELDS.weight],
    [{ key: 'bloodSugar', label: 'Blood sugar', unit: 'mmol/L', keyboard: 'decimal-pad', placeholder: '5.5' }],
  ],
  fromSensor: ({ bp, hr, temp, spo2, glucose }) => ({
    bloodPressure: bp,
    heartRate: hr,
    temperature: temp,
    oxygenSaturation: spo2,
    bloodSugar: glucose,
  }),
  measured: (texts) =>
    compact({
      bloodPressure: texts.bloodPressure,
      heartRate: typedVital(texts.heartRate),
      temperature: typedVital(texts.temperature),
      oxygenSaturation: typedVital(texts.oxygenSaturation),
      weight: typedVital(texts.weight),
      bloodSugar: typedVital(texts.bloodSugar),
    }),
};

export const VITALS_FORMS = { hospital, carehome };
