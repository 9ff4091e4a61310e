import { useDraft } from '@/ui/sending/useDraft';

import { EMPTY_HX, type NurseHxValues } from './nurseHx';
import { overRecorded } from './recordedNurseHx';

export type NurseHxDraft = ReturnType<typeof useNurseHxDraft>;

type Typed = Partial<NurseHxValues>;

const NOTHING_TYPED = { typed: {} as Typed, shown: {} as Typed };

/**
 * A history while it is taken, which belongs to one patient: what was typed here stands over what is recorded, with what
 * each field said before.
 */
export function useNurseHxDraft(consultationId: string, recorded: NurseHxValues) {
  const [{ typed, shown }, set, send] = useDraft(`nurse history ${consultationId}`, NOTHING_TYPED);
  const over = (record: NurseHxValues) => overRecorded(typed, record, { ...EMPTY_HX, ...shown });
  const values = over(recorded);
  const change = (changed: Typed) => {
    const before = Object.keys(changed).map((name) => [name, recorded[name as keyof NurseHxValues]]);
    set((now) => ({ typed: { ...now.typed, ...changed }, shown: { ...now.shown, ...Object.fromEntries(before) } }));
  };
  return { values, typed, over, change, send, formProps: { values, onChange: change } };
}
