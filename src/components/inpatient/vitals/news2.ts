/** The National Early Warning Score 2 (Royal College of Physicians, 2017), with SpO2 on scale 1. */
import { fieldsOf, text, type Loose } from '@/core/base/readers';
import { displayTextsOf } from '@/core/rules/answers';
import { toDisplayText } from '@/core/rules/words';
import type { StatusTone } from '@/ui/theme';

export interface News2Assessment {
  score: number;
  triggers: string[];
  riskBand: string;
  /** Signs that the reading lacks. The patient may be worse than such a score says, and never passes for well. */
  missing: string[];
}

interface Finding {
  points: number;
  trigger?: string;
  isMissing?: boolean;
}

/** The first band that the value doesn't exceed counts. A "#" in its trigger stands for the value. */
type Band = [atMost: number, points: number, trigger?: string];

const RESPIRATION: Band[] = [
  [8, 3, 'Severe bradypnea (RR #/min)'],
  [11, 1],
  [20, 0],
  [24, 2, 'Tachypnea (RR #/min)'],
  [Infinity, 3, 'Severe tachypnea (RR #/min)'],
];
const SATURATION: Band[] = [
  [91, 3, 'Severe hypoxia (SpO2 #%)'],
  [93, 2, 'Moderate hypoxia (SpO2 #%)'],
  [95, 1],
  [Infinity, 0],
];
const SYSTOLIC: Band[] = [
  [90, 3, 'Severe hypotension (SBP # mmHg)'],
  [100, 2, 'Hypotension (SBP # mmHg)'],
  [110, 1],
  // The chart's last band alone begins at its number, not above it.
  [220 - 1e-9, 0],
  [Infinity, 3, 'Hypertensive crisis (SBP # mmHg)'],
];
const PULSE: Band[] = [
  [40, 3, 'Severe bradycardia (HR # bpm)'],
  [50, 1],
  [90, 0],
  [110, 1],
  [130, 2, 'Tachycardia (HR # bpm)'],
  [Infinity, 3, 'Severe tachycardia (HR # bpm)'],
];
const TEMPERATURE: Band[] = [
  [35, 3, 'Hypothermia (#°C)'],
  [36, 1],
  [38, 0],
  [39, 1],
  [Infinity, 2, 'High fever (#°C)'],
];

/** The server's own assessment where a reading has one; else the chart's, in which what wasn't measured adds nothing. */
export function calculateClientNews2(reading: Loose): News2Assessment {
  const signs = {
    'respiratory rate': judge(reading.respiratoryRate, RESPIRATION),
    'oxygen saturation': judge(reading.oxygenSaturation, SATURATION),
    oxygen: reading.supplementalOxygen === true ? { points: 2, trigger: 'Supplemental oxygen prescribed' } : NOTHING,
    'blood pressure': judge(text(reading.bloodPressure), SYSTOLIC),
    'heart rate': judge(reading.heartRate, PULSE),
    consciousness: judgeConsciousness(toDisplayText(reading.consciousness || 'alert')),
    temperature: judge(reading.temperature, TEMPERATURE),
  };
  const missing = Object.entries<Finding>(signs).flatMap(([sign, { isMissing }]) => (isMissing ? sign : []));

  const told = fieldsOf(reading.news2);
  if (typeof told.score === 'number') {
    const triggers = displayTextsOf(told.triggers);
    return { score: told.score, triggers, riskBand: text(told.riskBand) ?? bandOf(told.score, false), missing };
  }
  const findings: Finding[] = Object.values(signs);
  const score = findings.reduce((sum, { points }) => sum + points, 0);
  const hasRedFlag = findings.some(({ points }) => points === 3);
  const triggers = findings.flatMap(({ trigger }) => trigger ?? []);
  return { score, triggers, riskBand: bandOf(score, hasRedFlag), missing };
}

const NOTHING: Finding = { points: 0 };

/** A text counts by the number that it begins with: "98%", "120/80". */
function judge(measured: unknown, bands: Band[]): Finding {
  const value = typeof measured === 'string' ? parseFloat(measured) : measured;
  if (typeof value !== 'number' || !Number.isFinite(value)) return { points: 0, isMissing: true };
  const [, points = 0, trigger] = bands.find(([atMost]) => value <= atMost) ?? [];
  return { points, trigger: trigger?.replace('#', String(value)) };
}

const judgeConsciousness = (word: string): Finding =>
  ['alert', 'a'].includes(word.toLowerCase()) ? NOTHING : { points: 3, trigger: `Altered consciousness (${word})` };

function bandOf(score: number, hasRedFlag: boolean): string {
  if (score >= 7) return 'high';
  if (score >= 5) return 'medium';
  return hasRedFlag ? 'low-medium' : 'low';
}

/** From here on a score is an alarm, also when signs are missing: they can only add to it. */
export const ALARMING = 5;

export function news2BadgeTone(score: number, isComplete = true): { label: string; tone: StatusTone } {
  if (score >= 7) return { label: `NEWS2 ${score} · High Risk`, tone: 'danger' };
  if (score >= ALARMING) return { label: `NEWS2 ${score} · Medium Risk`, tone: 'warning' };
  if (!isComplete) return { label: 'NEWS2 incomplete', tone: 'neutral' };
  return { label: score >= 1 ? `NEWS2 ${score} · Low Risk` : 'NEWS2 0 · Normal', tone: 'success' };
}

export function news2ClinicalResponse(score: number): string {
  if (score >= 7)
    return 'Emergency critical care response — immediate physician bedside assessment and continuous monitoring.';
  if (score >= ALARMING)
    return 'Urgent ward team review — attending doctor notified; minimum 1-hourly nurse vital signs.';
  if (score >= 1) return 'Routine monitoring — minimum 4–6 hourly vital signs protocol.';
  return 'Standard ward protocol — 12-hourly vital signs observation.';
}
