import type { LabOrder } from '@/core/rules/lab/labOrder';

import { useLabRole } from '../orders/useLabRole';
import { useOrderNotes } from '../orders/useOrderNotes';
import type { CriticalValue } from './LabCriticalReadBackSheet';

interface Due {
  /** Absent until the server has named it. */
  resultId?: string;
  values: CriticalValue[];
}

export type DueReadBacks = ReturnType<typeof useDueReadBacks>;

const NONE: CriticalValue[] = [];

/** The critical values that were submitted here and that no doctor has read back yet, by their order. */
export function useDueReadBacks(labId: string) {
  const { isBench } = useLabRole();
  const [due, change] = useOrderNotes<Due>('criticalValues', labId);
  return {
    of: ({ id }: LabOrder) => (isBench && due[id]?.values) || NONE,
    resultIdOf: ({ id, resultId }: LabOrder) => due[id]?.resultId ?? resultId,
    /** An order's latest results take the place of what was submitted for it before. */
    set: ({ id }: LabOrder, values: CriticalValue[], resultId?: string) =>
      change((all) => ({ ...all, [id]: values.length ? { resultId, values } : undefined })),
    drop: ({ id }: LabOrder, logged: CriticalValue) =>
      change((all) => {
        const values = all[id]?.values.filter((one) => !isSame(one, logged)) ?? [];
        return { ...all, [id]: values.length ? { ...all[id], values } : undefined };
      }),
  };
}

export const isSame = (one: CriticalValue, other: CriticalValue) =>
  one.testName === other.testName && one.value === other.value;
