import { currency } from '@/core/rules/money';
import { formatDateTime } from '@/core/rules/time';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column } from '@/ui/Columns';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { StatusBadge } from '@/ui/StatusBadge';

import type { InsuranceClaim } from './claims';

const known = (amount: number | null) => amount !== null && currency(amount);

export const ClaimSummary = ({ claim }: { claim: InsuranceClaim }) => (
  <Column>
    <Card gap="md">
      <CardHead title="Claim summary">
        <StatusBadge status={claim.status} />
      </CardHead>
      <Facts
        facts={[
          ['Claim ID', claim.id.slice(0, 12)],
          ['Member ID', claim.memberId || '—'],
          ['Encounter date', formatDateTime(claim.encounterDate) || '—'],
          ['Consultation', claim.consultationId.slice(0, 12)],
          ['Created', formatDateTime(claim.createdAt)],
          ['Submitted', formatDateTime(claim.submittedAt)],
          ['Paid', formatDateTime(claim.paidAt)],
          ['HMO reference', claim.claimRef],
        ]}
      />
    </Card>
    <Card title="Financials" gap="md">
      <Facts
        facts={[
          ['Total billed', currency(claim.totalBilled)],
          ['Approved amount', known(claim.approvedAmount)],
          ['Copay', claim.copayPercent !== null && `${claim.copayPercent}%`],
          ['Patient responsibility', known(claim.patientResponsibility)],
          ['HMO payable', known(claim.hmoPayable)],
        ]}
      />
      {!!claim.denialReason && <Notice tone="danger" text={`⚠ ${claim.denialReason}`} />}
    </Card>
  </Column>
);
