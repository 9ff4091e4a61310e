import { radiologyStaffApi } from '@/core/api/endpoints/radiology';
import { Button } from '@/ui/Button';
import { Stack } from '@/ui/Stack';

import { cancelStep, examStep } from './steps';
import type { OrderDesk } from './useOrderDesk';

export function StatusActions({ desk: { order, write, busy, open } }: { desk: OrderDesk }) {
  const isBusy = busy('step');
  const isUnderWay = order.status === 'in_progress';
  const start = () =>
    write('step start', () => radiologyStaffApi.updateStatus(order.id, 'in_progress'), {
      step: examStep(order),
      ok: 'Exam started',
    });
  const cancel = () =>
    write('step', () => radiologyStaffApi.updateStatus(order.id, 'cancelled'), {
      step: cancelStep(order),
      ok: { message: 'Order cancelled', variant: 'info' },
    });
  return (
    <Stack gap="sm">
      {!isUnderWay && <Button label="Start exam" disabled={isBusy} onPress={start} />}
      <Button
        label="Save preliminary report"
        variant={isUnderWay ? 'primary' : 'outline'}
        disabled={isBusy}
        onPress={() => open('report')}
      />
      <Button label="Cancel order" variant="ghost" disabled={isBusy} onPress={cancel} />
    </Stack>
  );
}
