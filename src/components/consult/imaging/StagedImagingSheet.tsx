import { radiologyStaffApi, type RadiologyOrderRequest } from '@/core/api/endpoints/radiology';
import { Button } from '@/ui/Button';
import { ConfirmSheet } from '@/ui/ConfirmSheet';
import { useAction } from '@/ui/useAction';

import type { StagedRadiologyReferral } from './radiologyOrder';

interface StagedImagingProps {
  visible: boolean;
  onClose: () => void;
  staged: StagedRadiologyReferral;
  /** Whom it is for, and who orders it. */
  patient: Pick<RadiologyOrderRequest, 'patientId' | 'patientName' | 'consultationId' | 'referringDoctor'>;
  /** It was sent or dropped: the owner closes the sheet. */
  onSettled: () => void;
  refresh: () => unknown;
}

/** An imaging order that waits for the handoff, where the visit would end without one. */
export function StagedImagingSheet({ visible, onClose, staged, patient, onSettled, refresh }: StagedImagingProps) {
  const { run, busy } = useAction();
  const { centerId, centerName = 'another centre', ...order } = staged;
  const names = order.studies.map(({ name }) => name).join(', ');
  const send = async () => {
    await radiologyStaffApi.createOrder(centerId, { ...patient, ...order });
    onSettled();
  };
  return (
    <ConfirmSheet
      visible={visible}
      title="Staged imaging order"
      text={`${names} at ${centerName} has not been sent yet. Send the order or drop it first.`}
      verb="Send order now"
      cancel="Not now"
      busy={busy()}
      onConfirm={() =>
        void run('send', send, {
          ok: 'Radiology order created',
          fail: 'Could not submit radiology order',
          refresh,
        })
      }
      onClose={onClose}
    >
      <Button label="Drop order" variant="dangerGhost" disabled={busy()} onPress={onSettled} />
    </ConfirmSheet>
  );
}
