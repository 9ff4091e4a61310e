import { isSameDrug } from '@/core/rules/clinical/drugSuggestion';
import { useDraft } from '@/ui/sending/useDraft';

import type { MedicationDraft } from './medicationDraft';
import { blankRow, type MedicationRow, rowOfDraft } from './medicationRow';
import { isOverTheCounter } from './overTheCounter';
import { namedRows, type RefillPolicy } from './prescription';
import { FIRST_ROUTING, type Routing } from './routing';

/** A prescription while it is written. */
export interface Written {
  /** The drafts that it has taken up, also those that the doctor has removed since. */
  drafts: string[];
  rows: MedicationRow[];
  instructions: string;
  policy: RefillPolicy;
  routing: Routing;
}

export const BLANK: Written = {
  drafts: [],
  rows: [blankRow()],
  instructions: '',
  policy: { type: 'one_time', count: '1' },
  routing: FIRST_ROUTING,
};

/** It outlives a closed sheet, until it was sent. */
export const useWritten = (consultationId: string) => useDraft(`prescription ${consultationId}`, BLANK);

const nameOf = (draft: MedicationDraft) => JSON.stringify(draft);

export const isTakenUp = ({ drafts }: Written, draft: MedicationDraft): boolean => drafts.includes(nameOf(draft));

/** New drafts are added to what was written: a visit takes one prescription. A drug that is there already is not added twice. */
export function withDrafts(written: Written, drafts: MedicationDraft[], instructions: string): Written {
  const named = namedRows(written.rows);
  const first = Math.max(...written.rows.map(({ key }) => key)) + 1;
  const added = drafts.filter(({ name }) => !named.some((row) => isSameDrug(name, row.name)));
  const rows = [...named, ...added.map((draft, place) => rowOfDraft(draft, first + place))];
  return withRows(
    {
      ...written,
      drafts: [...written.drafts, ...drafts.map(nameOf)],
      instructions: written.instructions || instructions,
      policy: policyWith(written.policy, named, added),
    },
    rows,
  );
}

/** The policy holds for every line, so endless refills are proposed only if each of them is taken as needed. */
function policyWith(policy: RefillPolicy, named: MedicationRow[], added: MedicationDraft[]): RefillPolicy {
  const types = new Set(added.map(({ refillType = 'one_time' }) => refillType));
  if (named.length) types.add(policy.type);
  const [type = 'one_time', ...others] = types;
  if (named.length && (!added.length || policy.type === 'fixed')) return policy;
  return { ...policy, type: others.length ? 'one_time' : type, count: added[0]?.refillsAllowed ?? policy.count };
}

/** Whoever marked it all as over the counter had not seen a drug that came, or was made prescription-only, since. */
export function withRows(written: Written, rows: MedicationRow[]): Written {
  const needsReview = ({ key, name, isOtc }: MedicationRow) => {
    const before = written.rows.find((row) => row.key === key && row.name.trim() === name.trim());
    return !isOtc && (before ? before.isOtc : !isOverTheCounter(name));
  };
  const isReviewed = namedRows(rows).some(needsReview);
  const { policy } = written;
  return { ...written, rows, policy: isReviewed && policy.isOtc ? { ...policy, isOtc: undefined } : policy };
}
