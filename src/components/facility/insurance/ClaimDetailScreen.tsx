import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { insuranceApi } from '@/core/api/endpoints/insurance';
import { isRecord } from '@/core/base/readers';
import { useLoad } from '@/core/data/useLoad';
import { wordOf } from '@/core/rules/answers';
import { currency } from '@/core/rules/money';
import { formatDateTime } from '@/core/rules/time';
import { titleCase } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Column, Columns } from '@/ui/Columns';
import { Dot } from '@/ui/Dot';
import { EmptyState } from '@/ui/EmptyState';
import { Facts } from '@/ui/Facts';
import { FormSheet } from '@/ui/FormSheet';
import { haptic } from '@/ui/haptic';
import { Notice } from '@/ui/Notice';
import { RecordState } from '@/ui/RecordState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { useRouteParams } from '@/ui/useRouteParams';

import { APPEALABLE_CLAIM_STATUSES, readClaim, type InsuranceClaim } from './claims';
import { useClaimActions } from './useClaimActions';

export function ClaimDetailScreen() {
  const id = wordOf(useRouteParams().id);
  return <ClaimDetail key={id} id={id} />;
}

async function loadClaim(id: string) {
  const claim = await insuranceApi.claim(id);
  if (!isRecord(claim)) throw new Error('Claim not found');
  return readClaim(claim);
}

function ClaimDetail({ id }: { id: string }) {
  const read = useLoad(id, () => loadClaim(id), { on: 'open', fail: 'Could not load claim' });
  const { submit, refreshStatus, busy } = useClaimActions(read.refresh);
  const [isAppealing, setAppealing] = useState(false);
  const appeal = () => {
    haptic.medium();
    setAppealing(true);
  };
  return (
    <Screen
      scroll
      title={read.data && !read.error ? `Claim ${titleCase(read.data.status)}` : 'Insurance claim'}
      headerLeft={<BackNav />}
      headerRight={<HeaderActions />}
    >
      <RecordState of={read} skeletons={3} whenStale="replace">
        {(claim) => (
          <Columns>
            <Summary claim={claim} />
            <Column>
              <Lines claim={claim} />
              {claim.isDraft && (
                <Button
                  label="Submit to HMO"
                  size="lg"
                  disabled={!claim.lines.length}
                  loading={busy()}
                  onPress={() => submit(id)}
                />
              )}
              {claim.isInFlight && (
                <Button
                  label="Refresh status"
                  size="lg"
                  variant="outline"
                  loading={busy()}
                  onPress={() => refreshStatus(id)}
                />
              )}
              {APPEALABLE_CLAIM_STATUSES.includes(claim.status) && (
                <Button label="Lodge appeal" size="lg" variant="danger" onPress={appeal} />
              )}
            </Column>
          </Columns>
        )}
      </RecordState>
      <FormSheet
        visible={isAppealing}
        title="Lodge appeal"
        above={
          <Notice
            tone="danger"
            text="Appeal a denied claim"
            note="Provide a detailed reason for the appeal. This will be sent to the HMO for review."
          />
        }
        fields={[
          {
            name: 'reason',
            label: 'Appeal reason',
            placeholder: 'Explain why this claim should be reconsidered...',
            multiline: true,
          },
        ]}
        check={({ reason }) => !reason.trim() && 'Enter a reason for the appeal'}
        submit="Submit appeal"
        send={({ reason }) => {
          haptic.medium();
          return insuranceApi.appealClaim(id, reason.trim());
        }}
        ok="Appeal submitted"
        fail="Could not submit appeal"
        refresh={read.refresh}
        onClose={() => setAppealing(false)}
      />
    </Screen>
  );
}

const known = (amount: number | null) => amount !== null && currency(amount);

const Summary = ({ claim }: { claim: InsuranceClaim }) => (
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
    <Card gap="md">
      <CardHead title="Financials" />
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

const Lines = ({ claim: { lines, history } }: { claim: InsuranceClaim }) => (
  <>
    <Card gap="md">
      <CardHead title="Line items" />
      {!lines.length && (
        <EmptyState
          fill={false}
          emoji="🧾"
          title="No billable line items"
          description="Add at least one validated service line before submitting this claim."
        />
      )}
      {lines.map(({ description, caption, billedAmount, preAuthCode }, place) => (
        <Stack key={place} gap="xs">
          <Row>
            <Text grow>{description}</Text>
            <Text variant="label">{currency(billedAmount)}</Text>
          </Row>
          <Caption text={caption} />
          <Caption text={preAuthCode && `Pre-auth: ${preAuthCode}`} tone="info" />
        </Stack>
      ))}
    </Card>
    {history.length > 0 && (
      <Card gap="md">
        <CardHead title="History" />
        {history.map(({ status, at }, place) => (
          <Row key={place}>
            <Dot tone={place === history.length - 1 ? 'primary' : 'neutral'} />
            <Text grow>{status}</Text>
            <Caption text={formatDateTime(at)} />
          </Row>
        ))}
      </Card>
    )}
  </>
);
