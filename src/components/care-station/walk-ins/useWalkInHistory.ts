import { EMPTY_HX, HX_DOMAINS, type NurseHxValues } from '@/components/consult/history/nurseHx';
import { loadNurseHx } from '@/components/consult/history/recordedNurseHx';
import { intakeApi } from '@/core/api/endpoints/intake';
import { fieldsOf } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { textsOf } from '@/core/rules/answers';
import { useKept } from '@/ui/sending/useKept';

import { ALWAYS_ASKED } from '../handoff/emergency';

export type WalkInHistory = ReturnType<typeof useWalkInHistory>;

interface Typed {
  answers: Partial<NurseHxValues>;
  /** What the nurse has marked or unmarked stays so, whatever the server says on her return. */
  marks: Record<string, boolean>;
  submitted?: { held: string; values: NurseHxValues };
}

const NOTHING: Typed = { answers: {}, marks: {} };

interface WalkInHistoryOptions {
  /** As they were registered with it. */
  complaint?: string;
  /** Somebody is typing it. */
  isOpen: boolean;
}

/**
 * A walk-in's history as the nurse types it, over the complaint that they were registered with and beside what the AI intake
 * has got to in the care station.
 */
export function useWalkInHistory(sessionId: string, { complaint = '', isOpen }: WalkInHistoryOptions) {
  const [{ answers, marks, submitted }, set] = useKept(`history of walk-in ${sessionId}`, NOTHING);

  const status = useLoad(sessionId, async () => {
    const answer = fieldsOf(await intakeApi.getStatus(sessionId));
    const { complete, missing } = fieldsOf(answer.completeness);
    return {
      isComplete: [answer.isComplete, answer.aiComplete, answer.nurseComplete, complete].includes(true),
      stillAsked: textsOf(missing),
    };
  });
  const { isComplete, stillAsked = [] } = status.data ?? {};

  const missingDomains = [...new Set([...stillAsked, ...Object.keys(marks)])].filter((key) => marks[key] ?? true);
  const values: NurseHxValues = {
    ...EMPTY_HX,
    hxComplaint: complaint,
    ...answers,
    hxMissingDomains: withChip(missingDomains),
  };

  const held = JSON.stringify([answers, marks]);
  const isMarked = Object.keys(marks).length > 0;
  const isTyped = hasContent(answers) || isMarked;
  const loadRecorded = async () => (await loadNurseHx(sessionId)).recorded;
  // For a line that is too weak by the time that it is sent.
  const recorded = useLoad(sessionId, loadRecorded, { on: isOpen || isTyped ? 'open' : 'reload' });

  const change = ({ hxMissingDomains: marked, ...changed }: Partial<NurseHxValues>) => {
    const toggled = HX_DOMAINS.find((key) => marked && marked.includes(key) !== missingDomains.includes(key));
    set((now) => ({
      ...now,
      answers: { ...now.answers, ...changed },
      marks: toggled ? { ...now.marks, [toggled]: !missingDomains.includes(toggled) } : now.marks,
    }));
  };

  return {
    values,
    change,
    yetToAsk: isComplete ? ALWAYS_ASKED : stillAsked,
    isTyped,
    isUnsaved: isTyped && held !== submitted?.held,
    /** It goes along with the patient, and is no history of its own. */
    isNoteAlone: !isMarked && !hasContent({ ...answers, hxNotes: '', hxAnythingElse: '' }),
    /** Nothing until it was read. */
    isComplete: submitted !== undefined || isComplete,
    /** Known to be unfinished; else the server judges. */
    isUnfinished: !submitted && isComplete === false && !status.isRevalidating,
    /** Asks again how far the interview has got: the patient may have gone on with it on their own phone. */
    reload: status.reload,
    isUntaken: isComplete === false,
    name: 'clinical Hx notes',
    saved: submitted?.values ?? { ...EMPTY_HX, hxMissingDomains: withChip(stillAsked) },
    otherDomains: stillAsked.filter((key) => !withChip([key]).length),
    recorded: recorded.data,
    options: { complaint: complaint || 'Walk-in assessment' },
    onSaved: (sent: NurseHxValues) => {
      set((now) => ({ ...now, submitted: { held, values } }));
      recorded.update(() => sent);
    },
  };
}

const withChip = (keys: string[]) => HX_DOMAINS.filter((domain) => keys.includes(domain));

/** A duration or a severity alone is no history. */
const hasContent = ({ hxDuration, hxSeverity, hxMissingDomains, ...answers }: Partial<NurseHxValues>) =>
  Object.values(answers).some((answer) => (typeof answer === 'string' ? answer.trim() : answer));
