import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { LAB_BENCH_STATUSES, type LabOrder, readLabOrders } from '@/core/rules/lab/labOrder';
import { stepOn, takenFrom } from '@/ui/step';

/** From where each step on an order may be taken. */
const STEPS = {
  receive: takenFrom<LabOrder>(['pending', 'confirmed']),
  enterResults: takenFrom<LabOrder>(LAB_BENCH_STATUSES),
  reject: takenFrom<LabOrder>(LAB_BENCH_STATUSES),
  approve: takenFrom<LabOrder>(['qc_pending', 'awaiting_validation']),
  release: takenFrom<LabOrder>(['awaiting_validation']),
};

/** What can't be taken back is checked against the laboratory's list as it is at that moment: `labId` is given then. */
export const labStep = (step: keyof typeof STEPS, order: LabOrder, labId?: string) =>
  stepOn(order, STEPS[step], labId ? () => readAgain(labId, order) : undefined);

async function readAgain(labId: string, order: LabOrder): Promise<LabOrder> {
  const listed = readLabOrders(await laboratoryApi.getOrders(labId));
  return listed.find(({ id }) => id === order.id) ?? { ...order, status: 'no longer listed' };
}
