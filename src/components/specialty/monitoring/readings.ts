import { rpmApi } from '@/core/api/endpoints/rpm';
import { isRecord, type Loose, present } from '@/core/base/readers';
import { rowsOf, timeOf } from '@/core/rules/answers';
import { extractVitalScalar, trendValues } from '@/core/rules/clinical/vitals';
import { firstStr } from '@/core/rules/words';

export interface RpmReading {
  shown: string;
  /** The value that a trend is drawn from. */
  measured: string;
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
    measured: extractVitalScalar(
      isRecord(value) ? present(value.systolic, value.value, Object.values(value)[0]) : value,
    ),
    type: firstStr(type),
    recordedAt: timeOf(recordedAt),
    flag: isFlagged ? (firstStr(severity) ?? 'flagged') : undefined,
  };
}

export function trendOf(readings: RpmReading[]) {
  const values = trendValues(readings.map(({ measured }) => measured));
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
