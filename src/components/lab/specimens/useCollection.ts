import { useRef, useState } from 'react';

import { getErrorCode, getErrorMessage, hasStatus } from '@/core/api/errors';
import { labOfflineLeaseStorage } from '@/core/data/labOfflineLease';
import { useLoad } from '@/core/data/useLoad';
import { useNetworkState } from '@/core/data/useNetworkState';
import { isUnpaid } from '@/core/rules/lab/labOrder';
import { formatPrinterlessTubeCode } from '@/core/rules/lab/specimens';
import { useAction } from '@/ui/sending/useAction';
import { useFields } from '@/ui/sending/useFields';
import { toast } from '@/ui/toast';

import { balanceOf } from '../front-desk/settlement';
import type { OrderSheetProps } from '../orders/sheetProps';
import { allocateTubeCode, queueCollection, takeLeasedCode, type Allocation } from './collection';
import type { LabelledTubes } from './useLabelledTubes';
import { useQuickReceipt, type Till } from './useQuickReceipt';

export interface CollectionProps extends OrderSheetProps {
  till: Till;
  tubes: LabelledTubes;
}

const GATE_LOCKED = 'Gate #1 Locked: collect front-desk receipt or enter STAT Supervisor PIN + reason.';
const CODE_TAKEN = 'That leased code is no longer free. Cross it out, and write the code now shown on the tube.';

/** One tube's way from the form to its code: the server's, or offline the next one that is leased to this device. */
export function useCollection({ order, labId, till, tubes, refresh, onClose }: CollectionProps) {
  const { online } = useNetworkState();
  const action = useAction({ exclusive: true });
  const { run, busy } = action;
  const form = useFields({
    container: order.container,
    sticker: order.externalStickerCode ?? '',
    pin: '',
    reason: '',
    photo: '',
  });
  // On a tube by now: it stays with this order, whatever becomes of the form.
  const written = tubes.leftFor(order);
  const [isOffline, setOffline] = useState(!online || !!written);
  const [allocation, setAllocation] = useState<Allocation>();
  // For which balance: once that has changed, the order itself tells.
  const [refusedFor, setRefusedFor] = useState<number>();
  // The code that the person has confirmed: the tick for one says nothing of another.
  const [marked, setMarked] = useState(written && formatPrinterlessTubeCode(written));
  const lease = useLoad(labId, () => labOfflineLeaseStorage.peekNextLeasedCode(labId), { on: 'open' });
  const leasedCode = written ?? lease.data ?? '';
  const taking = useRef<Promise<boolean>>(undefined);
  const receipt = useQuickReceipt({
    labId,
    order,
    till,
    action,
    onPaid: () => {
      setRefusedFor(undefined);
      return refresh();
    },
  });

  const code = allocation?.code ?? ((isOffline && formatPrinterlessTubeCode(leasedCode)) || order.pendingRedrawCode);
  const noContainer = !form.fields.container && 'Choose the tube that these tests go into.';
  const hasPin = Boolean(form.fields.pin.trim());
  const hasReason = Boolean(form.fields.reason.trim());

  const allocate = () =>
    run('collection', () => allocateTubeCode(labId, order, form.fields), {
      check: () =>
        noContainer ||
        (isUnpaid(order) && hasPin && !hasReason && 'Enter a clinical reason for STAT supervisor payment override.'),
      ok: (issued) => `Tube code issued: ${issued.code}`,
      fail: 'Could not allocate specimen tube code',
      refusals: { 402: GATE_LOCKED, PAYMENT_CLEARANCE_REQUIRED: GATE_LOCKED },
      buzz: 'success',
      then: setAllocation,
      otherwise: (failure) => isPaymentRefusal(failure) && setRefusedFor(balanceOf(order)),
      refresh,
    });

  /** As soon as it is on a tube: the next patient's must not get it too. */
  const take = async () => {
    if (written) return;
    taking.current = taking.current ?? takeLeasedCode(labId, leasedCode);
    if (await taking.current) return tubes.set(order, leasedCode, false);
    taking.current = undefined;
    setMarked(undefined);
    await lease.reload();
    throw new Error(CODE_TAKEN);
  };
  const mark = (isMarked: boolean) => {
    setMarked(isMarked ? code : undefined);
    if (isMarked && isOffline && !allocation && leasedCode) {
      take().catch((failure: unknown) => toast.error(getErrorMessage(failure)));
    }
  };
  const sendOffline = async () => {
    await take();
    await queueCollection(labId, order, form.fields, leasedCode);
    tubes.set(order, leasedCode, true);
  };
  const queue = () =>
    run('collection', sendOffline, {
      check: () =>
        noContainer ||
        (isUnpaid(order) &&
          !(hasPin && hasReason) &&
          'Gate #1 Locked: enter STAT Supervisor PIN and clinical reason for offline emergency draw.'),
      ok: `Offline specimen queued with tube code ${leasedCode}`,
      fail: 'Could not queue offline collection',
      buzz: 'success',
      // Without a network nobody waits for the list.
      then: onClose,
      refresh,
    });

  return {
    form,
    receipt,
    isGateShown: isUnpaid(order) || refusedFor === balanceOf(order),
    isOffline,
    setOffline,
    leasedCode,
    allocation,
    code,
    isMarked: marked === code,
    setMarked: mark,
    allocate,
    queue,
    isCollecting: busy('collection'),
    isBusy: busy(),
  };
}

const isPaymentRefusal = (failure: unknown) =>
  hasStatus(failure, 402) || getErrorCode(failure) === 'PAYMENT_CLEARANCE_REQUIRED';
