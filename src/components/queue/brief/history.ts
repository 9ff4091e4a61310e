import { fieldsOf, present, type Loose } from '@/core/base/readers';
import { firstStr } from '@/core/rules/words';

import { answersOf, isNonPlaceholderClinicalValue, isStructured, stringifyItem } from './clinicalText';

export interface HistoryGap {
  domain: string;
  label: string;
  status: string;
  reason?: string;
}

/** What the intake was told, else what the patient's profile holds. */
export function readHistory(brief: Loose, profile: Loose): { label: string; value: string }[] {
  const listed = (...sources: unknown[]) => answersOf(present(...sources)).join(', ');
  return [
    { label: 'Past medical', value: listed(brief.pastMedicalHistory, brief.pmh, profile.pmh) },
    {
      label: 'Surgical',
      value: listed(brief.pastSurgicalHistory, brief.psh, profile.surgicalHistory, profile.pastSurgical),
    },
    { label: 'Family', value: listed(brief.familyHistory, profile.familyHistory) },
    { label: 'Social', value: listed(brief.socialHistory, profile.socialHistory) },
    { label: 'Genotype & LMP', value: listed(profile.genotypeAndLmp) },
    { label: 'Review of systems', value: reviewOfSystems(present(brief.reviewOfSystems, brief.ros)) },
  ].filter(({ value }) => value);
}

function reviewOfSystems(review: unknown): string {
  const systems = Array.isArray(review) ? review.map(systemReviewed) : [firstStr(review) ?? ''];
  return systems.filter(isNonPlaceholderClinicalValue).join('; ');
}

function systemReviewed(entry: unknown): string {
  if (typeof entry === 'string') return entry;
  const said = (name: string) => stringifyItem(fieldsOf(entry)[name]).trim();
  const status = said('status').toLowerCase() === 'not_assessed' ? '' : said('status');
  const finding = [said('findings'), status].find(isNonPlaceholderClinicalValue);
  return finding ? [said('system'), finding].filter(Boolean).join(': ') : '';
}

export const readHistoryGaps = (entries: readonly unknown[]): HistoryGap[] =>
  entries.flatMap((entry) => {
    if (typeof entry === 'string') return { domain: entry, label: entry, status: 'not_assessed' };
    if (!isStructured(entry)) return [];
    const gap = fieldsOf(entry);
    const domain = stringifyItem(present(gap.domain, gap.label)).trim();
    if (!domain) return [];
    return {
      domain,
      label: stringifyItem(gap.label ?? domain),
      status: stringifyItem(gap.status ?? 'not_assessed'),
      reason: typeof gap.reason === 'string' ? gap.reason : undefined,
    };
  });
