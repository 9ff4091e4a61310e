import { useState } from 'react';

import { EMPTY_HX, HX_DOMAINS, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { textsOf } from '@/core/rules/answers';

export type WalkInHistory = ReturnType<typeof useWalkInHistory>;

/** A walk-in's history as the nurse types it, beside what the AI intake has got to in the care station. */
export function useWalkInHistory(sessionId: string) {
  const [typed, setTyped] = useState(EMPTY_HX);
  const [stillAsked, setStillAsked] = useState<string[]>([]);
  // What the nurse has marked or unmarked stays so, whatever the server says on her return.
  const [ownMarks, setOwnMarks] = useState<Record<string, boolean>>({});
  const [submitted, setSubmitted] = useState<string>();

  const status = useLoad(sessionId, async () => {
    const answer = fieldsOf(await intakeApi.getStatus(sessionId));
    const { complete, missing } = fieldsOf(answer.completeness);
    if (Array.isArray(missing)) setStillAsked(textsOf(missing));
    return [answer.isComplete, answer.aiComplete, answer.nurseComplete, complete].includes(true);
  });

  const missingDomains = [...new Set([...stillAsked, ...Object.keys(ownMarks)])].filter((key) => ownMarks[key] ?? true);
  const values = { ...typed, hxMissingDomains: HX_DOMAINS.filter((domain) => missingDomains.includes(domain)) };

  const held = JSON.stringify([typed, missingDomains]);
  const isTyped = hasContent(typed) || missingDomains.length > 0;

  const change = ({ hxMissingDomains: marked, ...changed }: Partial<NurseHxValues>) => {
    setTyped((now) => ({ ...now, ...changed }));
    const toggled = HX_DOMAINS.find((key) => marked && marked.includes(key) !== missingDomains.includes(key));
    if (toggled) setOwnMarks((now) => ({ ...now, [toggled]: !missingDomains.includes(toggled) }));
  };

  return {
    values,
    change,
    /** With those of the server's that have no chip. */
    missingDomains,
    isTyped,
    isUnsaved: isTyped && held !== submitted,
    isComplete: submitted !== undefined || status.data === true,
    markSubmitted: () => setSubmitted(held),
  };
}

/** A duration or a severity alone is no history. */
const hasContent = ({ hxDuration, hxSeverity, hxMissingDomains, ...answers }: NurseHxValues) =>
  Object.values(answers).some((answer) => (typeof answer === 'string' ? answer.trim() : answer));
