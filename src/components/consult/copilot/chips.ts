import { readingText } from '@/core/rules/clinical/vitalSigns';
import type { Vitals } from '@/core/rules/clinical/vitals';

import type { Advice } from './advice';
import type { ManagementPlan } from './ddx';

export type ApplyMode = 'append' | 'replace';

export interface CopilotActionChip {
  id: string;
  label: string;
  category: 'triage' | 'escalation' | 'soap' | 'dx' | 'rx' | 'lab';
  /** What the host does first. */
  call?: () => void;
  /** What then goes into the field. */
  text?: string;
  mode?: ApplyMode;
}

export interface ChipSource {
  role?: string;
  /** The field that the chips write into. */
  targetField?: string;
  advice: Advice;
  onSetDiagnosis?: (diagnosis: string) => void;
  onPrescribe?: (line: string) => void;
  onAcceptManagementPlan?: (plan: ManagementPlan) => void;
  onOrderLab?: (test: string) => void;
  onEscalate?: (reason: string) => void;
}

const NURSES = ['nurse', 'care_home_nurse', 'theatre_nurse', 'dialysis_nurse'];

export function chipsFor(source: ChipSource): CopilotActionChip[] {
  const { role = 'doctor', targetField = 'diagnosis', advice, onAcceptManagementPlan } = source;
  if (NURSES.includes(role)) return nurseChips(source);
  const plan = advice.ddx?.plan;
  const chips = fieldChips(targetField, source);
  if (plan && onAcceptManagementPlan) {
    const call = () => onAcceptManagementPlan(plan);
    chips.unshift({ id: 'plan-accept-full', label: '✨ Accept Plan & Pre-fill Rx', category: 'soap', call });
  }
  if (chips.length) return chips;
  const orders = orderChips('default', source).map((chip) => ({ ...chip, text: undefined }));
  return [...diagnosisChips(source, 1).map((chip) => ({ ...chip, id: 'default-dx' })), ...orders];
}

/** A field's text once a chip has written to it. */
export const applied = (now: string, text: string, mode: ApplyMode, joint: string): string =>
  mode === 'append' && now ? `${now}${joint}${text}` : text;

/** An upper value alone isn't a pressure to put in a record. */
const formatBloodPressureText = ({ bloodPressure, diastolic }: Vitals): string | undefined =>
  diastolic ? bloodPressure : undefined;

function nurseChips({ advice, onEscalate }: ChipSource): CopilotActionChip[] {
  const bp = formatBloodPressureText(advice.vitals);
  const [flag] = [...advice.redFlags, ...advice.activeFlags];
  return [
    {
      id: bp ? 'nurse-bp' : 'nurse-bp-general',
      label: bp ? `+ Flag Abnormal BP (${bp})` : '+ Flag Abnormal BP',
      category: 'triage',
      text: `Blood pressure flagged: ${bp ?? 'abnormal threshold noted.'}`,
    },
    {
      id: 'nurse-triage-note',
      label: '+ Insert Triage Note',
      category: 'triage',
      text: 'Patient assessed at triage. Alert and oriented. Vitals recorded.',
    },
    {
      id: flag ? 'nurse-escalation' : 'nurse-escalate-general',
      label: flag ? `+ Suggest Escalation (${flag})` : '+ Suggest Escalation to Doctor',
      category: 'escalation',
      call: () => onEscalate?.(flag ?? 'Clinical review requested'),
      text: flag ? `⚠️ Escalation requested: ${flag}` : '⚠️ Clinical escalation requested for urgent physician review.',
    },
  ];
}

function fieldChips(field: string, source: ChipSource): CopilotActionChip[] {
  switch (field) {
    case 'diagnosis':
      return diagnosisChips(source, 3);
    case 'soap_s':
      return [
        ...sentence(
          'soap-s-hpi',
          'Insert HPI Summary',
          'Patient presents with ongoing symptoms. Denies shortness of breath, chest pain, or sudden acute deterioration.',
        ),
        ...sentence(
          'soap-s-ros',
          'Insert Negative ROS',
          'Review of systems negative for focal neurological deficits, fever, or rash.',
        ),
      ];
    case 'soap_o': {
      const vitals = summaryOf(source.advice.vitals);
      return [
        ...sentence(
          'soap-o-vitals',
          `Insert Vitals (${vitals})`,
          vitals && `Vitals: ${vitals}. General appearance: in no acute distress.`,
        ),
        ...sentence(
          'soap-o-exam',
          'Insert Normal Exam Findings',
          'Physical Exam: Alert, oriented x3. Chest clear to auscultation bilaterally. Heart: regular rate and rhythm, no murmurs.',
        ),
      ];
    }
    case 'soap_a': {
      const [first, ...others] = diagnosesOf(source, 3);
      return [
        ...sentence(
          'soap-a-dx1',
          `Assessment: ${first}`,
          first &&
            `Assessment: Clinical presentation consistent with ${first}. Differential includes ${others.join(', ')}.`,
        ),
        ...sentence(
          'soap-a-stable',
          'Patient Hemodynamically Stable',
          'Patient remains clinically and hemodynamically stable under current management.',
        ),
      ];
    }
    case 'soap_p':
    case 'notes':
      return [
        ...orderChips('soap-p', source),
        ...sentence(
          'soap-p-fu',
          'Follow-up in 1 week',
          'Follow-up scheduled in 1 week. Return precautions explained. Return immediately if symptoms worsen.',
        ),
      ];
    default:
      return [];
  }
}

/** No chip without something to say. */
const sentence = (id: string, label: string, text?: string): CopilotActionChip[] =>
  text ? [{ id, label: `+ ${label}`, category: 'soap', text }] : [];

const diagnosesOf = ({ advice }: ChipSource, most: number): string[] =>
  advice.ddx?.differentials.slice(0, most).map(({ diagnosis }) => diagnosis) ?? [];

const diagnosisChips = (source: ChipSource, most: number): CopilotActionChip[] =>
  diagnosesOf(source, most).map((diagnosis, place) => ({
    id: `dx-${place}`,
    label: `+ Set Dx: ${diagnosis}`,
    category: 'dx',
    call: () => source.onSetDiagnosis?.(diagnosis),
    text: diagnosis,
    mode: 'replace',
  }));

function orderChips(prefix: string, { advice, onOrderLab, onPrescribe }: ChipSource): CopilotActionChip[] {
  const { investigations = [], treatment = [] } = advice.ddx?.plan ?? {};
  return [
    ...investigations.slice(0, 1).map(({ name }): CopilotActionChip => ({
      id: `${prefix}-lab`,
      label: `+ Order Lab: ${name}`,
      category: 'lab',
      call: () => onOrderLab?.(name),
      text: `Ordered: ${name}`,
    })),
    ...treatment.slice(0, 1).map(({ intervention }): CopilotActionChip => ({
      id: `${prefix}-rx`,
      label: `+ Prescribe: ${intervention}`,
      category: 'rx',
      call: () => onPrescribe?.(intervention),
      text: `Rx plan: ${intervention}`,
    })),
  ];
}

const summaryOf = (vitals: Vitals): string =>
  (['bloodPressure', 'heartRate', 'temperature', 'oxygenSaturation'] as const)
    .flatMap((name) => {
      const reading = name === 'bloodPressure' ? formatBloodPressureText(vitals) : vitals[name];
      return reading && Number(reading) !== 0 ? readingText(name, reading) : [];
    })
    .join(', ');
