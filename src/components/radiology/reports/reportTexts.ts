import { fieldsOf, text } from '@/core/base/readers';

export type ReportTexts = Record<'technique' | 'findings' | 'impression' | 'recommendation' | 'criticality', string>;

/** What a report says, as its forms hold it. */
export function readReportTexts(answer: unknown): ReportTexts {
  const { technique, findings, impression, recommendation, criticality } = fieldsOf(answer);
  return {
    technique: text(technique) ?? '',
    findings: text(findings) ?? '',
    impression: text(impression) ?? '',
    recommendation: text(recommendation) ?? '',
    criticality: text(criticality) ?? 'routine',
  };
}

export const trimmed = ({
  technique,
  findings,
  impression,
  recommendation,
  criticality,
}: ReportTexts): ReportTexts => ({
  technique: technique.trim(),
  findings: findings.trim(),
  impression: impression.trim(),
  recommendation: recommendation.trim(),
  criticality,
});

export const saysNothing = ({ findings, impression }: Pick<ReportTexts, 'findings' | 'impression'>): boolean =>
  !findings.trim() && !impression.trim();
