import { deliveryApi, type DeliveryConfirmation } from '@/core/api/endpoints/deliveries';
import type { LatLng } from '@/core/rules/positions';
import { onlyDigits } from '@/core/rules/typed';
import { CardHead } from '@/ui/CardHead';
import { Notice } from '@/ui/Notice';
import type { Values } from '@/ui/sending/form';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { type Delivery, jobName, UNKNOWN_ADDRESS } from '../delivery';
import { ProofPhoto } from './ProofPhoto';
import { useProofPhoto } from './useProofPhoto';

interface HandoverSheetProps {
  delivery: Delivery;
  /** From a list the sheet names the delivery; on the delivery's own screen it needn't. */
  from: keyof typeof WORDS;
  position?: LatLng;
  refresh: () => Promise<void>;
  onClose: () => void;
}

/** Closes a job with the code that only the patient holds. Mounted for each opening. */
export function HandoverSheet({ delivery, from, position, refresh, onClose }: HandoverSheetProps) {
  const words = WORDS[from];
  const { needsNoCode } = delivery;
  const proof = useProofPhoto(delivery.id, words.noPhoto);
  const send = (values: Values<'otp' | 'recipient' | 'notes'>) =>
    proof.send(() => deliveryApi.confirmDelivery(delivery.id, confirmationOf(values, proof.photo?.dataUrl, position)));
  return (
    <FormSheet
      visible
      onClose={onClose}
      // A photo may hang in a dead spot: the rider goes on, and finds code and photo again should it fail.
      thing={`handover ${delivery.id}`}
      title="Confirm delivery"
      about={jobName(delivery)}
      above={
        <>
          {from === 'list' && (
            <CardHead title={delivery.pharmacyName ?? 'Delivery'} caption={delivery.address ?? UNKNOWN_ADDRESS} />
          )}
          {needsNoCode ? (
            <Notice tone="primary" text="This delivery needs no code" />
          ) : (
            <Notice tone="primary" text={words.ask} note={words.why} />
          )}
        </>
      }
      fields={[
        {
          name: 'otp',
          label: needsNoCode ? '5-digit delivery OTP (optional)' : '5-digit delivery OTP *',
          placeholder: 'e.g. 12345',
          keyboardType: 'number-pad',
          filter: (typed) => onlyDigits(typed).slice(0, 5),
        },
        { name: 'recipient', label: 'Recipient name (optional)', placeholder: 'Who received the medication?' },
        {
          name: 'notes',
          label: 'Notes (optional)',
          placeholder: words.notes,
          multiline: true,
          above: <ProofPhoto {...proof} />,
        },
      ]}
      submit="Confirm delivery"
      // A photo takes a moment to shrink: confirmed meanwhile, the job would close without it.
      canSubmit={({ otp }) => (otp.length === 5 || (needsNoCode && !otp)) && !proof.isAttaching}
      send={send}
      ok="Delivery confirmed!"
      fail="Could not confirm delivery"
      buzz="success"
      refresh={refresh}
    />
  );
}

const WORDS = {
  list: {
    ask: 'Ask the patient for their 5-digit delivery code',
    why: 'Only the patient holds this verification code. Enter it upon handover to release escrow and complete delivery.',
    notes: 'Any handover or drop-off notes...',
    noPhoto: 'Could not capture proof photo.',
  },
  detail: {
    ask: "Enter the patient's 5-digit delivery code",
    why: 'Ask the patient for their 5-digit code to verify handover.',
    notes: 'Any delivery notes...',
    noPhoto: 'Could not attach proof photo.',
  },
};

function confirmationOf(
  typed: Values<'otp' | 'recipient' | 'notes'>,
  photoUrl?: string,
  position?: LatLng,
): DeliveryConfirmation {
  const recipientName = typed.recipient.trim() || undefined;
  const notes = typed.notes.trim() || undefined;
  const proof = { photoDataUrl: photoUrl, photoUrl, recipientName, notes };
  const proofOfDelivery = photoUrl || recipientName || notes ? proof : undefined;
  return { otp: typed.otp || undefined, recipientName, notes, photoUrl, proofOfDelivery, ...position };
}
