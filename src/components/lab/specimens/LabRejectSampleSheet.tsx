import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import { fieldsOf } from '@/core/base/readers';
import { LAB_SAMPLE_REJECTION_REASONS } from '@/core/rules/lab/specimens';
import { firstStr, labelOf } from '@/core/rules/words';
import { Notice } from '@/ui/Notice';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { PatientCard } from '../orders/PatientCard';
import type { OrderSheetProps } from '../orders/sheetProps';
import { labStep, useTubeInHand } from '../orders/steps';

const LAB_REJECTION_REASON_LABELS = {
  HEMOLYSED: 'Hemolysed specimen',
  CLOTTED_EDTA: 'Clotted EDTA sample',
  INSUFFICIENT_VOLUME: 'Insufficient volume (QNS)',
  UNLABELLED_MISMATCH: 'Unlabelled / ID mismatch',
  LIPEMIC: 'Lipemic / turbid sample',
  IMPROPER_CONTAINER: 'Improper container / tube',
};

const REASONS = LAB_SAMPLE_REJECTION_REASONS.map((value) => ({ value, label: LAB_REJECTION_REASON_LABELS[value] }));

interface LabRejectSampleSheetProps extends OrderSheetProps {
  /** It is rejected, whoever is still looking. */
  onSent: () => void;
}

export function LabRejectSampleSheet({ order, onSent, refresh, onClose }: LabRejectSampleSheetProps) {
  const { tube, fault } = useTubeInHand(order);
  return (
    <FormSheet
      visible
      onClose={onClose}
      title="Reject Sample & Queue Redraw"
      intro="Rejecting a compromised specimen queues an automatic -R1 redraw with Gate #1 payment clearance inherited at ₦0."
      above={<PatientCard order={order} />}
      fields={[
        { name: 'reasonCode', label: 'Rejection Reason Code', options: REASONS },
        { name: 'specimenKey', label: 'Specimen Key', placeholder: 'primary', autoCapitalize: 'none' },
        {
          name: 'notes',
          label: 'Notes for phlebotomy / patient',
          placeholder: 'Optional details about sample quality',
          multiline: true,
        },
      ]}
      initial={{ reasonCode: 'HEMOLYSED', specimenKey: order.specimenKey }}
      check={() => fault}
      send={async ({ reasonCode, specimenKey, notes }) => {
        const answer = await laboratoryApi.rejectSample(order.id, {
          reasonCode,
          reason: notes.trim() || labelOf(LAB_REJECTION_REASON_LABELS, reasonCode, reasonCode),
          specimenKey: specimenKey.trim() || 'primary',
        });
        onSent();
        return answer;
      }}
      step={labStep('reject', order)}
      submit="Reject Sample & Queue Redraw"
      submitVariant="danger"
      thing={`rejection ${order.id} ${tube}`}
      ok={(answer) => `Sample rejected — Redraw code ${firstStr(fieldsOf(answer).redrawCode) ?? '-R1'} queued at ₦0`}
      fail="Could not reject sample"
      buzz="success"
      refresh={refresh}
    >
      {({ reasonCode }) => (
        <Notice tone="warning" text={`Code: ${reasonCode} · Redraw suffix: -R1 · Patient is notified automatically.`} />
      )}
    </FormSheet>
  );
}
