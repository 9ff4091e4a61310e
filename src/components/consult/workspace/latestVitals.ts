import { fieldsOf, type Loose } from '@/core/base/readers';
import { timeOf } from '@/core/rules/answers';
import { readVitals, type Vitals } from '@/core/rules/clinical/vitals';

/**
 * The visit's own readings, with what has been measured since in their place. A check of the temperature alone doesn't
 * take the blood pressure away.
 */
export function latestVitals(ofVisit?: Loose, ofRecord?: Loose): Vitals {
  if (!ofVisit || !ofRecord) return readVitals(ofVisit ?? ofRecord);
  const [visit, record] = [ofVisit, ofRecord].map(readVitals);
  const isNewer = (timeOf(record?.recordedAt) ?? 0) > (timeOf(visit?.recordedAt) ?? Infinity);
  return readVitals(isNewer ? { ...flat(ofRecord), ...flat(ofVisit), ...flat(ofRecord) } : ofVisit);
}

/** Some records keep their readings one level down. */
const flat = ({ vitals, ...record }: Loose): Loose => ({ ...record, ...fieldsOf(vitals) });
