import { usePoll } from '@/core/data/usePoll';
import type { LabOrder } from '@/core/rules/lab/labOrder';

import { useLabRole } from '../orders/useLabRole';
import { useOrderNotes } from '../orders/useOrderNotes';
import { loadCriticalAlerts } from './criticalAlerts';
import type { CriticalValue } from './LabCriticalReadBackSheet';

interface Due {
  /** Absent until the server has named it. */
  resultId?: string;
  values: CriticalValue[];
}

export type DueReadBacks = ReturnType<typeof useDueReadBacks>;

const NONE: CriticalValue[] = [];

/** The critical values that were submitted here and that no doctor has read back yet, by their order. */
export function useDueReadBacks(labId: string, isSheetOpen: boolean) {
  const { isBench } = useLabRole();
  const [due, change] = useOrderNotes<Due>('criticalValues', labId);
  const drop = (id: string, isLogged: (value: CriticalValue) => boolean) =>
    change((all) => {
      const values = all[id]?.values.filter((one) => !isLogged(one)) ?? [];
      return { ...all, [id]: values.length ? { ...all[id], values } : undefined };
    });
  /** A colleague may have reached the doctor first. */
  const heedColleagues = async () => {
    const logged = await loadCriticalAlerts(labId);
    Object.entries(due).forEach(([id, held]) => {
      const ofThis = logged.filter(({ resultId }) => resultId && resultId === held?.resultId);
      if (ofThis.length) drop(id, (value) => ofThis.some((alert) => isSame(value, alert)));
    });
  };
  const isAnyDue = isBench && Object.values(due).some(Boolean);
  // Not while somebody may be writing one down: the next value's sheet would take the place of theirs.
  usePoll(heedColleagues, { interval: 60_000, pollKey: labId, enabled: isAnyDue && !isSheetOpen });
  return {
    of: ({ id }: LabOrder) => (isBench && due[id]?.values) || NONE,
    resultIdOf: ({ id, resultId }: LabOrder) => due[id]?.resultId ?? resultId,
    /** An order's latest results take the place of what was submitted for it before. */
    set: ({ id }: LabOrder, values: CriticalValue[], resultId?: string) =>
      change((all) => ({ ...all, [id]: values.length ? { resultId, values } : undefined })),
    drop: ({ id }: LabOrder, logged: CriticalValue) => drop(id, (one) => isSame(one, logged)),
  };
}

export const isSame = (one: CriticalValue, other: Pick<CriticalValue, 'testName' | 'value'>) =>
  one.testName === other.testName && one.value === other.value;
