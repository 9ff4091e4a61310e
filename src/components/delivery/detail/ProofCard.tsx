import { useState } from 'react';

import { deliveryApi } from '@/core/api/endpoints/deliveries';
import { fieldsOf, text } from '@/core/base/readers';
import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';
import { openLink } from '@/platform/links';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Picture } from '@/ui/Picture';
import { useAction } from '@/ui/sending/useAction';
import { StatusBadge } from '@/ui/StatusBadge';

import { type Delivery, jobName } from '../delivery';

/** What proves the handover, and what the outside courier says. Nothing while there is neither. */
export function ProofCard({ delivery, refresh }: { delivery: Delivery; refresh: () => Promise<void> }) {
  const { id, status = 'pending', proof, needsNoCode, courierOrderNo, trackingUrl } = delivery;
  const { otpVerified, photoUrl, recipientName, signature, notes } = proof;
  const [courierStatus, setCourierStatus] = useState<string>();
  const { run, busy } = useAction();
  const known = [otpVerified, photoUrl, recipientName, signature, notes, courierOrderNo, trackingUrl];
  if (status !== 'delivered' && !known.some(Boolean)) return null;

  const askCourier = () =>
    run('courier', () => loadCourierStatus(id), {
      about: jobName(delivery),
      ok: (told) => (told ? `Fez status: ${told}` : 'Fez tracking updated'),
      fail: 'Could not refresh Fez tracking',
      then: setCourierStatus,
      refresh,
    });
  return (
    <Card gap="md">
      <CardHead title="Verification & Proof of Delivery" isHeading>
        <StatusBadge
          label={otpVerified ? '✓ OTP Verified' : needsNoCode ? 'No OTP' : titleCase(status)}
          tone={otpVerified ? 'success' : 'neutral'}
          dot={false}
        />
      </CardHead>
      <Facts
        facts={[
          ['OTP Verified At', otpVerified && formatDateTime(proof.otpVerifiedAt)],
          ['Confirmed At', formatDateTime(proof.confirmedAt)],
          ['Recipient', recipientName],
          ['Signature', signature],
          ['Handover notes', notes],
          ['Fez Order #', courierOrderNo],
          ['Fez Status', courierStatus ?? delivery.courierStatus],
        ]}
      />
      {!!photoUrl && <Picture uri={photoUrl} label="Proof of delivery" height={180} />}
      <SmallButtons
        variant="outline"
        buttons={[
          !!courierOrderNo && {
            label: busy() ? 'Checking Fez…' : 'Refresh Fez Status',
            disabled: busy(),
            onPress: askCourier,
          },
          !!trackingUrl && { label: 'Open Fez Tracking ↗', onPress: () => openLink(trackingUrl) },
        ]}
      />
    </Card>
  );
}

async function loadCourierStatus(id: string): Promise<string | undefined> {
  const track = fieldsOf(await deliveryApi.getFezTrack(id));
  return text(track.status, track.fezStatus);
}
