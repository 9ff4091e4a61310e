import type { BleSensorType } from '@/core/ble/sensors';

import type { VitalField } from './typedVitals';

/** Those for whose readings there is a field. */
export const BEDSIDE_SENSORS: readonly BleSensorType[] = ['bp_cuff', 'pulse_oximeter', 'ir_thermometer'];

/** The vital signs under the short names by which walk-ins and consultations send them. */
export const BEDSIDE_FIELDS = {
  bp: {
    key: 'bp',
    label: 'Blood pressure',
    unit: 'mmHg',
    placeholder: '120/80',
    gradedAs: 'systolic',
    isPressure: true,
  },
  temp: {
    key: 'temp',
    label: 'Temperature',
    unit: '°C',
    keyboard: 'decimal-pad',
    placeholder: '36.8',
    gradedAs: 'temperature',
  },
  hr: { key: 'hr', label: 'Heart rate', unit: 'bpm', placeholder: '72', gradedAs: 'heartRate' },
  spo2: { key: 'spo2', label: 'SpO₂', unit: '%', placeholder: '98', gradedAs: 'oxygenSaturation' },
  weight: { key: 'weight', label: 'Weight', unit: 'kg', keyboard: 'decimal-pad', placeholder: '70' },
} as const satisfies Record<string, VitalField>;
