import { followUpAdminApi } from '@/core/api/endpoints/followUps';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { rowsOf, timeOf, wordOf } from '@/core/rules/answers';
import { dots, titleCase } from '@/core/rules/words';

/** A next step that the platform's AI proposed after a consultation, until a person decides. */
export interface FollowUpSuggestion {
  id: string;
  patientName: string;
  isReferral: boolean;
  reason: string;
  detail: string;
  specialty: string;
  createdAt?: number;
}

export function suggestionDetailLine({ timeframe, type, specialty }: Loose): string {
  const when = wordOf(timeframe);
  return dots(when && `in ${when}`, type !== 'referral' && titleCase(type), wordOf(specialty));
}

export const loadSuggestions = async (): Promise<FollowUpSuggestion[]> =>
  rowsOf(await followUpAdminApi.list(), ({ id, patientName, kind, createdAt, suggestion }) => ({
    id: wordOf(id),
    patientName: wordOf(patientName),
    isReferral: kind === 'referral',
    reason: wordOf(fieldsOf(suggestion).reason),
    detail: suggestionDetailLine(fieldsOf(suggestion)),
    specialty: wordOf(fieldsOf(suggestion).specialty),
    createdAt: timeOf(createdAt),
  }));
