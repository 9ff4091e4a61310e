import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Button } from '@/ui/Button';
import { stepOn, takenFrom } from '@/ui/sending/step';
import { Stack } from '@/ui/Stack';

import { loadOrder } from './loadOrder';
import { OPEN_STATUSES, type RadiologyOrder } from './radiologyOrder';
import type { OrderDesk } from './useOrderDesk';

const CANCEL = takenFrom<RadiologyOrder>(OPEN_STATUSES, undefined, 'cancelled');

export function StatusActions({ desk: { order, write, isExamining, open } }: { desk: OrderDesk }) {
  const { id, status } = order;
  const isUnderWay = status === 'in_progress';
  const start = () => write('step', () => radiologyStaffApi.updateStatus(id, 'in_progress'), { ok: 'Exam started' });
  const cancel = () =>
    write('cancel', () => radiologyStaffApi.updateStatus(id, 'cancelled'), {
      step: stepOn(order, CANCEL, () => loadOrder(id)),
      ok: { message: 'Order cancelled', variant: 'info' },
    });
  return (
    <Stack gap="sm">
      {!isUnderWay && <Button label="Start exam" disabled={isExamining} onPress={start} />}
      <Button
        label="Save preliminary report"
        variant={isUnderWay ? 'primary' : 'outline'}
        disabled={isExamining}
        onPress={() => open('report')}
      />
      <Button label="Cancel order" variant="ghost" disabled={isExamining} onPress={cancel} />
    </Stack>
  );
}
