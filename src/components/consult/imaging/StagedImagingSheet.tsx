import { radiologyStaffApi, type RadiologyOrderRequest } from '@/core/api/endpoints/radiology';
import { isAmbiguousApiFailure } from '@/core/api/errors';
import { Button } from '@/ui/Button';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import type { StagedRadiologyReferral } from './radiologyOrder';

interface StagedImagingProps {
  visible: boolean;
  onClose: () => void;
  staged: StagedRadiologyReferral;
  /** Whom it is for, and who orders it. */
  patient: Pick<RadiologyOrderRequest, 'patientId' | 'patientName' | 'consultationId' | 'referringDoctor'>;
  /** It was sent or dropped: the owner closes the sheet. */
  onSettled: () => void;
  /** No answer came. */
  onDoubt: () => void;
  refresh: () => unknown;
}

/** An imaging order that waits for the handoff, where the visit would end without one. */
export function StagedImagingSheet({
  visible,
  onClose,
  staged,
  patient,
  onSettled,
  onDoubt,
  refresh,
}: StagedImagingProps) {
  const { run, busy } = useAction();
  const { centerId, centerName = 'another centre', mayBeSent, ...order } = staged;
  const what = `${order.studies.map(({ name }) => name).join(', ')} at ${centerName}`;
  const send = async () => {
    try {
      await radiologyStaffApi.createOrder(centerId, { ...patient, ...order });
    } catch (failure) {
      if (isAmbiguousApiFailure(failure)) onDoubt();
      throw failure;
    }
    onSettled();
  };
  return (
    <ConfirmSheet
      visible={visible}
      title="Staged imaging order"
      text={
        mayBeSent
          ? `${what} may have been sent already: no answer came. If the Orders tab lists it, drop it here. If not, send it again.`
          : `${what} has not been sent yet. Send the order or drop it first.`
      }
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
