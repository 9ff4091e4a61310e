import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { isOnBench, LAB_BENCH_STATUSES, type LabOrder, readLabOrders } from '@/core/rules/lab/labOrder';
import { type Step, stepInList, stepOn, takenFrom } from '@/ui/sending/step';

/** A result may have been corrected, or a tube drawn anew, though the order stands where it stood. */
const versionOf = ({ entityVersion }: LabOrder) => entityVersion;

/** From where each step on an order may be taken. */
const STEPS = {
  enterResults: takenFrom(LAB_BENCH_STATUSES, versionOf),
  reject: takenFrom(LAB_BENCH_STATUSES, versionOf, 'sample_rejected'),
  approve: takenFrom(['qc_pending', 'awaiting_validation'], versionOf, 'awaiting_validation'),
  release: takenFrom(['awaiting_validation'], versionOf, 'validated'),
};

/** Given `labId`, it is checked against the laboratory's list as it is at that moment. */
export function labStep(step: keyof typeof STEPS, order: LabOrder, labId?: string): Step {
  if (!labId) return stepOn(order, STEPS[step]);
  const load = async () => readLabOrders(await laboratoryApi.getOrders(labId));
  return stepInList(order, STEPS[step], load, 'This order is no longer listed.');
}

/** The tube that a sheet was opened for. A redraw that comes in meanwhile isn't the one in the person's hand. */
export function useTubeInHand(order: LabOrder) {
  const now = order.drawnTubeCode || order.accession;
  const [tube] = useState(now);
  return { tube, fault: !!tube && now !== tube && isOnBench(order) && ANOTHER_TUBE };
}

const ANOTHER_TUBE = 'Another tube has come in for this order. Close this, and look at the one in your hand.';
