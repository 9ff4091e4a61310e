import { withoutRefill } from '@/components/queue/refills/refills';
import { useCanManageRefills, useRefillDesk } from '@/components/queue/refills/useRefillDesk';
import { useLoad, type LoadOptions } from '@/core/data/useLoad';

import { loadAdherence } from './adherence';
import { loadPatientRefills } from './patientRefills';

/**
 * What both of a patient's record screens show beside the record: adherence, pending refills, and the desk that answers
 * them. Neither read reports a failure. `onChanged` is told when a refill was answered or an addendum saved.
 */
export function usePatientCare(patientId: string, on: LoadOptions['on'], onChanged: () => void) {
  const canManage = useCanManageRefills();
  const key = patientId ? `${patientId} ${canManage}` : null;
  const adherence = useLoad(key, () => loadAdherence(patientId), { on });
  const refills = useLoad(key, () => loadPatientRefills(patientId, canManage), { on });
  const desk = useRefillDesk({
    onAnswered: (id) => {
      refills.update((requests) => withoutRefill(requests, id));
      void refills.reload();
      onChanged();
    },
    onAddendumSaved: onChanged,
  });
  return {
    adherence: adherence.data,
    refills: refills.data ?? [],
    desk,
    reload: () => Promise.all([adherence.reload(), refills.reload()]),
  };
}
