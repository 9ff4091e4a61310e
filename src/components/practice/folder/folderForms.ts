/** What a doctor can write into a folder without a consultation: each form's fields, check and body. */
import type { Field, Values } from '@/ui/sending/form';
import { typedVital, unreadableVital } from '@/components/patient-identity/vitals/typedVitals';
import { practiceApi } from '@/core/api/endpoints/practice';
import { commaList } from '@/core/rules/typed';

import type { FolderScope } from './folder';

export interface FolderForm<Name extends string> {
  title: string;
  intro: string;
  fields: Field<Name>[];
  check?: (values: Values<Name>) => string | false | undefined;
  send: (scope: FolderScope, values: Values<Name>) => Promise<unknown>;
  /** What is measured and gets no answer stands apart from the next reading, in place of waiting in its fields. */
  isMeasured?: true;
  submit: string;
  ok: string;
  fail: string;
}

export const NOTE: FolderForm<'subjective' | 'objective' | 'assessment' | 'plan'> = {
  title: 'Document Clinical Note',
  intro: 'Record an outpatient clinical encounter note for this patient outside an active call.',
  fields: [
    { name: 'subjective', label: 'Subjective', placeholder: 'Chief complaint & history', multiline: true },
    { name: 'objective', label: 'Objective', placeholder: 'Exam findings & observations', multiline: true },
    { name: 'assessment', label: 'Assessment', placeholder: 'Clinical diagnosis & differential', multiline: true },
    { name: 'plan', label: 'Plan', placeholder: 'Treatment & follow-up plan', multiline: true },
  ],
  send: ({ practiceId, patientId }, { subjective, objective, assessment, plan }) =>
    practiceApi.createNote(practiceId, patientId, {
      subjective: subjective.trim(),
      objective: objective.trim(),
      assessment: assessment.trim(),
      plan: plan.trim(),
    }),
  submit: 'Save Note',
  ok: 'Clinical note saved',
  fail: 'Could not save note',
};

const READINGS = [
  { key: 'heartRate', label: 'Heart Rate (bpm)', placeholder: '72' },
  { key: 'temperature', label: 'Temp (°C)', placeholder: '36.5' },
  { key: 'respiratoryRate', label: 'Resp Rate (/min)', placeholder: '16' },
  { key: 'oxygenSaturation', label: 'SpO2 (%)', placeholder: '98' },
  { key: 'weight', label: 'Weight (kg)', placeholder: '70' },
] as const;

function whole(typed: string): number | undefined {
  const reading = typedVital(typed);
  return reading && Math.trunc(reading);
}

export const VITALS: FolderForm<'bloodPressure' | (typeof READINGS)[number]['key']> = {
  title: 'Record Patient Vitals',
  intro: "Record physiological measurements for this patient's longitudinal record.",
  fields: [
    { name: 'bloodPressure', label: 'Blood Pressure (mmHg)', placeholder: 'e.g. 120/80', autoCapitalize: 'none' },
    ...READINGS.map(({ key, ...field }) => ({ ...field, name: key, keyboardType: 'numeric' as const, half: true })),
  ],
  check: (values) => {
    const fault = unreadableVital(READINGS, values);
    return fault && `${fault}.`;
  },
  send: ({ practiceId, patientId }, values) =>
    practiceApi.recordVitals(practiceId, patientId, {
      bloodPressure: values.bloodPressure.trim() || undefined,
      temperature: typedVital(values.temperature),
      heartRate: whole(values.heartRate),
      respiratoryRate: whole(values.respiratoryRate),
      oxygenSaturation: whole(values.oxygenSaturation),
      weight: typedVital(values.weight),
    }),
  isMeasured: true,
  submit: 'Save Vitals',
  ok: 'Vitals recorded',
  fail: 'Could not record vitals',
};

export const PRESCRIPTION: FolderForm<'name' | 'dosage' | 'frequency' | 'duration' | 'instructions'> = {
  title: 'Write Prescription',
  intro: 'Issue a prescription for medications within your private practice scope.',
  fields: [
    { name: 'name', label: 'Medication Name', placeholder: 'e.g. Amoxicillin' },
    { name: 'dosage', label: 'Dosage', placeholder: '500mg', half: true },
    { name: 'frequency', label: 'Frequency', placeholder: 'TDS', half: true },
    { name: 'duration', label: 'Duration', placeholder: '7 days' },
    {
      name: 'instructions',
      label: 'Special Instructions (optional)',
      placeholder: 'Take after meals',
      multiline: true,
    },
  ],
  // A pharmacist dispenses what is written here: no dose is made up for a field that was left out.
  check: ({ name, dosage, frequency }) =>
    (!name.trim() && 'Medication name is required') ||
    (!dosage.trim() && 'Dosage is required') ||
    (!frequency.trim() && 'Frequency is required'),
  send: ({ practiceId, patientId }, { name, dosage, frequency, duration, instructions }) =>
    practiceApi.createPrescription(practiceId, patientId, {
      medications: [
        {
          name: name.trim(),
          dosage: dosage.trim(),
          frequency: frequency.trim(),
          duration: duration.trim() || 'As directed',
        },
      ],
      instructions: instructions.trim() || undefined,
    }),
  submit: 'Issue Prescription',
  ok: 'Prescription created',
  fail: 'Could not create prescription',
};

export const LAB_ORDER: FolderForm<'tests' | 'indication'> = {
  title: 'Order Diagnostic Tests',
  intro: 'Order laboratory or diagnostic tests for this patient.',
  fields: [
    {
      name: 'tests',
      label: 'Tests (comma-separated)',
      placeholder: 'e.g. Full Blood Count, Malaria Parasite, Urinalysis',
      multiline: true,
    },
    {
      name: 'indication',
      label: 'Clinical Indication (optional)',
      placeholder: 'e.g. Recurrent fever and chills for 3 days',
      multiline: true,
    },
  ],
  check: ({ tests }) => !commaList(tests).length && 'At least one test name is required',
  send: ({ practiceId, patientId }, { tests, indication }) =>
    practiceApi.orderLabs(practiceId, patientId, {
      tests: commaList(tests),
      clinicalIndication: indication.trim() || undefined,
    }),
  submit: 'Submit Lab Order',
  ok: 'Lab ordered',
  fail: 'Could not order labs',
};
