import { useEffect, useEffectEvent, useState } from 'react';

import type { AdmissionIds } from '@/core/rules/ward/inpatientAdmission';
import { useDraft } from '@/ui/sending/useDraft';
import { useKept } from '@/ui/sending/useKept';

import type { WardRoundBrief } from '../admission/brief';
import { asOf, BLANK_TEXTS, paragraphs, ROUND_FORMS, type RoundFormat, type RoundTexts } from './round';

export type Composer = ReturnType<typeof useComposer>;

const NO_SIGNS = { line: '', at: 0 };

/** The note being written, which is still there when its author comes back to this patient. */
export function useComposer({ admissionId }: AdmissionIds) {
  const [mode, setMode] = useState<'nursing' | 'rounding'>('nursing');
  const [format, setFormat] = useState<RoundFormat>('SOAP');
  const [texts, setTexts, sendAll] = useDraft(`round ${admissionId}`, BLANK_TEXTS);
  const set = (name: keyof RoundTexts, text: string) => setTexts((now) => ({ ...now, [name]: text }));
  const bind = (name: keyof RoundTexts) => ({
    value: texts[name],
    onChangeText: (text: string) => set(name, text),
  });

  const [adopted, keepAdopted] = useKept<Partial<RoundTexts>>(`brief in round ${admissionId}`, {});
  const adopt = (brief: WardRoundBrief) => {
    const latest = textsOfBrief(brief, format);
    // Below what its doctor has written there, and once; but in place of what a former brief has left there.
    const below = Object.entries(latest).map(([field, words]) => {
      const name = field as keyof RoundTexts;
      const written = texts[name] === adopted[name] ? '' : texts[name];
      return [name, written.includes(words) ? written : paragraphs(written, words)];
    });
    setTexts({ ...texts, ...Object.fromEntries(below) });
    keepAdopted({ ...adopted, ...latest });
    setMode('rounding');
  };

  const [signs, keepSigns] = useKept(`signs in round ${admissionId}`, NO_SIGNS);
  const addVitals = (line: string, at = Date.now()) => {
    const name = ROUND_FORMS[format].vitalsGoTo;
    const told = asOf(line, at);
    set(name, texts[name] ? `${texts[name]}\n${told}` : told);
    keepSigns(told === line ? { line, at } : NO_SIGNS);
  };
  /** A doctor who was called away may come back hours later: by then they aren't those of the round. */
  const dateSigns = useEffectEvent(() => {
    const told = asOf(signs.line, signs.at);
    if (told === signs.line) return;
    const dated = Object.entries(texts).map(([name, text]) => [name, text.replace(signs.line, told)]);
    setTexts({ ...texts, ...Object.fromEntries(dated) });
    keepSigns(NO_SIGNS);
  });
  useEffect(() => dateSigns(), []);
  return { mode, setMode, format, setFormat, texts, bind, setTexts, sendAll, adopt, adopted, addVitals };
}

function textsOfBrief(brief: WardRoundBrief, format: RoundFormat): Partial<RoundTexts> {
  const { patientSummary, admissionReason, suggestedAssessment: assessment, suggestedPlan: plan } = brief;
  const vitalsTrend = asOf(brief.vitalsTrend, brief.madeAt);
  if (format === 'SOAP') return { subjective: patientSummary, objective: vitalsTrend, assessment, plan };
  if (format === 'SBAR')
    return { situation: vitalsTrend, background: admissionReason, sbarAssessment: assessment, recommendation: plan };
  return { [ROUND_FORMS[format].vitalsGoTo]: `Findings: ${vitalsTrend}\nAssessment: ${assessment}`, plan };
}
