import { titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StaleBadge } from '@/ui/StaleBadge';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { TriageBadge } from '@/ui/TriageBadge';

import { consultationType } from '../context/consultContext';
import type { RadiologyResult } from '../imaging/radiologyResult';
import { RadiologyResultsReadyBanner } from '../imaging/RadiologyResultsReadyBanner';
import { consultDuration, ConsultTimer } from './ConsultTimer';
import type { Workspace } from './useWorkspace';

interface BannerBlockProps {
  workspace: Workspace;
  onShowOrders: () => void;
}

/** How the consultation stands, and what waits in it: a claim, results. */
export function ConsultMetaBannerBlock({ workspace, onShowOrders }: BannerBlockProps) {
  const { consult, clinician, successor, radiologyResults, sheets, steps } = workspace;
  const reviewReport = (report: RadiologyResult) => {
    onShowOrders();
    sheets.stage({ report });
  };
  return (
    <Stack gap="sm">
      <Outdated workspace={workspace} />
      {!!successor && !consult.isDone && <Notice tone="warning" text={`${successor} has this patient now.`} />}
      <ConsultDemographicsChips workspace={workspace} />
      {!consult.doctorId && !consult.isDone && clinician.canClaim && (
        <UnclaimedConsultCard
          patientOnline={consult.patientOnline}
          claiming={steps.isClaiming}
          onClaim={steps.claimInConsult}
        />
      )}
      {consult.labResultReady && (
        <LabResultsReadyBanner onReview={clinician.canOrder ? () => sheets.open('labReview') : undefined} />
      )}
      {!clinician.isNurseView && <RadiologyResultsReadyBanner results={radiologyResults} onReview={reviewReport} />}
    </Stack>
  );
}

/** On a weak line a colleague may have recorded an allergy since. */
function Outdated({ workspace: { outdated, isRefreshing, loadConsult } }: { workspace: Workspace }) {
  const times = outdated.flatMap((time) => time ?? []);
  return (
    outdated.length > 0 && (
      <Notice
        tone="warning"
        text={
          times.length === outdated.length
            ? 'This consultation could not be refreshed.'
            : 'Part of this consultation could not be loaded.'
        }
        note="Allergies, orders or results may be missing."
        button={{ label: 'Refresh', onPress: loadConsult, loading: isRefreshing }}
      >
        {times.length > 0 && <StaleBadge lastUpdatedAt={Math.min(...times)} stale />}
      </Notice>
    )
  );
}

function ConsultDemographicsChips({ workspace: { consult, summary, context } }: { workspace: Workspace }) {
  const age = consult.age ?? summary?.patient.age;
  const gender = consult.gender ?? titleCase(summary?.patient.gender);
  const duration = consultDuration(consult.startedAt, consult.endedAt);
  return (
    <Row wrap gap="xs">
      <StatusBadge status={consult.status} />
      {!!consult.triageBand && <TriageBadge band={consult.triageBand} filled={false} />}
      {!!age && <Detail text={age} />}
      {!!gender && <Detail text={gender} />}
      <Detail text={consultationType(consult.raw)} />
      {!!context.careSettingDisplay && (
        <Row shrink testID="consult-header-care-setting">
          <Detail text={`📍 ${context.careSettingDisplay}`} />
        </Row>
      )}
      {consult.isDone ? (
        !!duration && <Detail text={`⏱️ ${duration}`} />
      ) : (
        <ConsultTimer startedAt={consult.startedAt} />
      )}
    </Row>
  );
}

const Detail = ({ text }: { text: string }) => <StatusBadge label={text} tone="neutral" dot={false} />;

interface UnclaimedConsultCardProps {
  patientOnline: boolean;
  claiming: boolean;
  onClaim: () => void;
}

const UnclaimedConsultCard = ({ patientOnline, claiming, onClaim }: UnclaimedConsultCardProps) => (
  <Card title="Unclaimed Waiting Patient" tone="primary" tinted>
    <Text variant="caption">
      {patientOnline
        ? 'This patient is currently unclaimed in the queue. Claim this consultation to assign yourself and start attending to them.'
        : 'This patient joined the queue earlier today and may currently be away. Claiming will assign the encounter to you and send them an instant notification.'}
    </Text>
    <Button
      label={patientOnline ? '🩺 Claim & Start Consultation' : '🔔 Claim & Notify Patient (Follow-Up)'}
      size="sm"
      loading={claiming}
      onPress={onClaim}
    />
  </Card>
);

/** Who can't review the results is still told that they have come. */
const LabResultsReadyBanner = ({ onReview }: { onReview?: () => void }) => (
  <Notice
    tone="accent"
    text="🔬 Laboratory Results Ready"
    note="Findings submitted. Review results to recall patient or complete visit."
    button={onReview && { label: 'Review Results', onPress: onReview }}
  />
);
