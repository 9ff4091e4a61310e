import { formatDate } from '@/core/rules/time';
import { labelOf } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { Referral } from './referrals';

const BADGE_WORDS = { sent: 'pending', received: 'pending', accepted: 'active' };

interface ReferralCardProps {
  referral: Referral;
  canDecide: boolean;
  isBusy: boolean;
  onAccept: (referral: Referral) => void;
  onDecline: (id: string) => void;
}

export function ReferralCard({ referral, canDecide, isBusy, onAccept, onDecline }: ReferralCardProps) {
  const { id, patientName, status, trackingStatus, urgency, specialty, reason, clinicalSummary } = referral;
  const isUrgent = urgency === 'urgent' || urgency === 'emergency';
  return (
    <Card gap="sm" tone={isUrgent ? 'danger' : undefined}>
      <CardHead title={patientName || 'Patient'} caption={referral.isAutoAccepted && 'Auto-accepted · open bookings'}>
        <StatusBadge status={trackingStatus || labelOf(BADGE_WORDS, status, status)} />
      </CardHead>
      <Row wrap>
        <StatusBadge label={(urgency || 'routine').toUpperCase()} tone={isUrgent ? 'danger' : 'success'} dot={false} />
        <Caption text={specialty && `Specialty: ${specialty}`} />
      </Row>
      {!!reason && <Text numberOfLines={3}>{reason}</Text>}
      <Caption text={clinicalSummary && `Summary: ${clinicalSummary}`} numberOfLines={2} />
      <Row between wrap>
        <Caption text={`From: ${referral.fromFacilityName || 'Platform Doctor'}`} />
        <Caption text={formatDate(referral.createdAt)} />
      </Row>
      {canDecide && (
        <SmallButtons
          buttons={[
            { label: 'Accept Referral', loading: isBusy, onPress: () => onAccept(referral) },
            { label: 'Decline', variant: 'outline', disabled: isBusy, onPress: () => onDecline(id) },
          ]}
        />
      )}
    </Card>
  );
}
