import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { patientNameOf } from '@/core/rules/lab/labOrder';
import { titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Text } from '@/ui/Text';

import type { OrderSheetProps } from '../orders/sheetProps';
import { labStep } from '../orders/steps';

export const QcReviewSheet = ({ order, refresh, onClose }: OrderSheetProps) => (
  <FormSheet
    visible
    onClose={onClose}
    title="QC Review"
    intro="Review the submitted results before approving for validation."
    above={
      <Card title={`Patient: ${patientNameOf(order)}`} gap="xs" sunken>
        <Text variant="label" muted>{`Tests: ${order.testSummary}`}</Text>
        <Text variant="label" muted>{`Status: ${titleCase(order.status)}`}</Text>
      </Card>
    }
    fields={[]}
    send={() => laboratoryApi.qcApprove(order.id)}
    step={labStep('approve', order)}
    submit="Approve QC"
    ok="QC approved — awaiting validation"
    fail="Could not approve QC"
    refresh={refresh}
  >
    <Caption text="By approving QC, you confirm the results have been reviewed and are ready for final validation and release." />
  </FormSheet>
);
