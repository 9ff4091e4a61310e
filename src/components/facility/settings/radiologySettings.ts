import { fieldsOf, type Loose } from '@/core/base/readers';
import { figureOf, textsOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';

export const RADIOLOGY_FIELDS = ['radiologyModalities', 'radiologySlaTargets'];

/** The turnaround targets as they are typed. */
export interface RadiologySettings {
  modalities: string[];
  routineHours: string;
  urgentHours: string;
  statMinutes: string;
}

const USUAL = { routineHours: 24, urgentHours: 4, statMinutes: 60 };

export function readRadiologySettings({ radiologyModalities, radiologySlaTargets }: Loose): RadiologySettings {
  const modalities = textsOf(radiologyModalities);
  const typed = (name: keyof typeof USUAL) => String(figureOf(fieldsOf(radiologySlaTargets)[name]) ?? USUAL[name]);
  return {
    modalities: modalities.length ? modalities : ['ultrasound', 'xray'],
    routineHours: typed('routineHours'),
    urgentHours: typed('urgentHours'),
    statMinutes: typed('statMinutes'),
  };
}

export const radiologyFault = ({ routineHours, urgentHours, statMinutes }: RadiologySettings): string | undefined =>
  [routineHours, urgentHours, statMinutes].some((typed) => typed.trim() && finiteNumber(typed) === null)
    ? 'Enter each target as a number, such as 24'
    : undefined;

export function radiologyBody(settings: RadiologySettings) {
  const target = (name: keyof typeof USUAL, least: number) =>
    Math.max(least, finiteNumber(settings[name]) || USUAL[name]);
  return {
    radiologyModalities: settings.modalities,
    radiologySlaTargets: {
      routineHours: target('routineHours', 1),
      urgentHours: target('urgentHours', 1),
      statMinutes: target('statMinutes', 5),
    },
  };
}
