import { useState } from 'react';

import { useFields } from '@/ui/useFields';

import type { WardRoundBrief } from '../admission/brief';
import { BLANK_TEXTS, paragraphs, ROUND_FORMS, type RoundFormat, type RoundTexts } from './round';

export type Composer = ReturnType<typeof useComposer>;

/** The note being written. It is the chart's, not its tab's: the brief is adopted into it from the summary. */
export function useComposer() {
  const [mode, setMode] = useState<'nursing' | 'rounding'>('nursing');
  const [format, setFormat] = useState<RoundFormat>('SOAP');
  const { fields: texts, bind, set, reset } = useFields(BLANK_TEXTS);

  const adopt = (brief: WardRoundBrief) => {
    const adopted = Object.entries(textsOfBrief(brief, format));
    // Below what is already written there, and once.
    const below = adopted.map(([name, words]) => {
      const written = texts[name as keyof RoundTexts];
      return [name, written.includes(words) ? written : paragraphs(written, words)];
    });
    reset({ ...texts, ...Object.fromEntries(below) });
    setMode('rounding');
  };
  const addVitals = (line: string) => {
    const name = ROUND_FORMS[format].vitalsGoTo;
    set(name, texts[name] ? `${texts[name]}\n${line}` : line);
  };
  return { mode, setMode, format, setFormat, texts, bind, set, reset, adopt, addVitals };
}

function textsOfBrief(brief: WardRoundBrief, format: RoundFormat): Partial<RoundTexts> {
  const { patientSummary, vitalsTrend, admissionReason, suggestedAssessment: assessment, suggestedPlan: plan } = brief;
  if (format === 'SOAP') return { subjective: patientSummary, objective: vitalsTrend, assessment, plan };
  if (format === 'SBAR')
    return { situation: vitalsTrend, background: admissionReason, sbarAssessment: assessment, recommendation: plan };
  return { [ROUND_FORMS[format].vitalsGoTo]: `Findings: ${vitalsTrend}\nAssessment: ${assessment}`, plan };
}
