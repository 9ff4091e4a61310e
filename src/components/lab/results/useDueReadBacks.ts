import type { LabOrder } from '@/core/rules/lab/labOrder';
import { useDraft } from '@/ui/useDraft';

import type { CriticalValue } from './LabCriticalReadBackSheet';

interface Due {
  /** Absent until the server has named it. */
  resultId?: string;
  values: CriticalValue[];
}

const NOTHING: Record<string, Due> = {};

/** The critical values that were submitted here and that no doctor has read back yet, by their order. */
export function useDueReadBacks(labId: string) {
  const [due, setDue] = useDraft(`critical values ${labId}`, NOTHING);
  const change = ({ id }: LabOrder, to: (values: CriticalValue[]) => CriticalValue[], resultId?: string) =>
    setDue((now) => ({
      ...now,
      [id]: { resultId: resultId ?? now[id]?.resultId, values: to(now[id]?.values ?? []) },
    }));
  return {
    of: ({ id }: LabOrder): Due => due[id] ?? { values: [] },
    add: (order: LabOrder, values: CriticalValue[], resultId?: string) =>
      change(order, (held) => [...held, ...values], resultId),
    drop: (order: LabOrder, value: CriticalValue) => change(order, (held) => held.filter((one) => one !== value)),
  };
}
