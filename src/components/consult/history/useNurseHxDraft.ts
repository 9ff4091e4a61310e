import { useDraft } from '@/ui/useDraft';

import type { NurseHxValues } from './nurseHx';

export type NurseHxDraft = ReturnType<typeof useNurseHxDraft>;

type Typed = Partial<NurseHxValues>;

const NOTHING_TYPED: Typed = {};

/** A history while it is taken, which belongs to one patient: only what was typed here stands over what is recorded. */
export function useNurseHxDraft(consultationId: string, recorded: NurseHxValues) {
  const [typed, setTyped, send] = useDraft(`nurse history ${consultationId}`, NOTHING_TYPED);
  const over = (record: NurseHxValues): NurseHxValues => ({
    ...record,
    ...Object.fromEntries(Object.entries(typed).filter(([, value]) => value !== undefined)),
  });
  const values = over(recorded);
  const change = (changed: Typed) => setTyped((now) => ({ ...now, ...changed }));
  return { values, typed, over, change, send, formProps: { values, onChange: change } };
}
