import { rpmApi } from '@/core/api/endpoints/rpm';
import { isRecord, type Loose, present } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { finiteNumber } from '@/core/rules/numbers';
import { firstStr } from '@/core/rules/words';

export interface RpmReading {
  shown: string;
  /** Of a blood pressure the upper value; none where there is nothing to plot. */
  plotted?: number;
  type?: string;
  recordedAt?: number;
  /** Only of a reading that asks for attention. */
  flag?: string;
}

/** The oldest first. */
export const loadReadings = async (enrollmentId: string): Promise<RpmReading[]> =>
  rowsOf(await rpmApi.readings(enrollmentId), readReading);

function readReading({ value, type, recordedAt, flagged, severity }: Loose): RpmReading {
  const isFlagged = flagged === true || severity === 'critical' || severity === 'warning';
  return {
    shown: value && typeof value === 'object' ? JSON.stringify(value) : String(value ?? '—'),
    plotted: plottedOf(value),
    type: firstStr(type),
    recordedAt: timeOf(recordedAt),
    flag: isFlagged ? (firstStr(severity) ?? 'flagged') : undefined,
  };
}

function plottedOf(value: unknown): number | undefined {
  const measured = isRecord(value) ? present(value.systolic, value.value, Object.values(value)[0]) : value;
  const number = finiteNumber(typeof measured === 'string' ? measured.split('/')[0] : measured);
  return number !== null && number >= 0 ? number : undefined;
}

export function trendOf(readings: RpmReading[]) {
  const values = readings.slice(-14).flatMap(({ plotted }) => plotted ?? []);
  const latest = values.at(-1);
  if (latest === undefined) return { values, figures: [] };
  return {
    values,
    figures: [
      { label: 'Latest', value: latest },
      { label: 'Min', value: Math.min(...values) },
      { label: 'Max', value: Math.max(...values) },
      { label: 'Avg', value: Math.round(values.reduce((sum, value) => sum + value) / values.length) },
    ],
  };
}
