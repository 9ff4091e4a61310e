import { router } from 'expo-router';

import { currency } from '@/core/rules/money';
import { formatDateTime } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { PressScale } from '@/ui/PressScale';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';

import { claimTitle, claimTone, type InsuranceClaim } from './claims';
import type { useClaimActions } from './useClaimActions';

interface ClaimCardProps {
  claim: InsuranceClaim;
  actions: ReturnType<typeof useClaimActions>;
}

export function ClaimCard({ claim, actions }: ClaimCardProps) {
  const { id, status, approvedAmount, patientResponsibility, denialReason } = claim;
  return (
    <Card gap="sm">
      {/* The buttons stand beside what opens the claim: a button within a button can't be reached by a screen reader. */}
      <PressScale to={0.98} onPress={() => router.push({ pathname: '/insurance/claim/[id]', params: { id } })}>
        <Stack gap="sm">
          <CardHead
            title={claimTitle(id)}
            caption={dots(`${claim.lines.length} line items`, formatDateTime(claim.createdAt))}
          >
            <StatusBadge status={status} tone={claimTone(status)} />
          </CardHead>
          <Facts
            facts={[
              ['Total billed', currency(claim.totalBilled)],
              ['Approved', approvedAmount !== null && currency(approvedAmount), 'success'],
              ['Patient owes', (patientResponsibility ?? 0) > 0 && currency(patientResponsibility), 'warning'],
            ]}
          />
          <Caption text={denialReason && `⚠ ${denialReason}`} tone="danger" />
        </Stack>
      </PressScale>
      <SmallButtons
        buttons={[
          claim.isDraft && { label: 'Submit to HMO', loading: actions.busy(id), onPress: () => actions.submit(id) },
          claim.isInFlight && {
            label: 'Refresh status',
            variant: 'outline',
            loading: actions.busy(id),
            onPress: () => actions.refreshStatus(id),
          },
        ]}
      />
    </Card>
  );
}
