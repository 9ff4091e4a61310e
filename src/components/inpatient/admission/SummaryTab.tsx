/*
 * Lays out the Summary tab in two columns: the clinical picture on one side, billing, review
 * requests, transfer and discharge on the other. Everything drawn comes from the chart passed in,
 * while the brief is owned by the parent because the Notes tab uses it too.
 */
import { router } from 'expo-router';

import { formatDate } from '@/core/rules/time';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Facts } from '@/ui/Facts';

import { Transfer } from '../beds/Transfer';
import { BillingCard } from '../billing/BillingCard';
import { useDeferral } from '../billing/useDeferral';
import { Discharge } from '../discharge/Discharge';
import { DischargeSummaryCard } from '../discharge/DischargeSummaryCard';
import { RequestReview } from '../tele-review/RequestReview';
import { ReviewCard } from '../tele-review/ReviewCard';
import type { Admission } from './admission';
import type { Briefing, WardRoundBrief } from './brief';
import { BriefCard } from './BriefCard';
import { TimelineCard } from './TimelineCard';
import type { Chart } from './useChart';

interface SummaryTabProps {
  chart: Chart;
  briefing: Briefing;
  /**
   * Passed on to the brief card just while the chart is writable; otherwise the card gets
   * undefined and leaves out its adopt button.
   */
  onAdopt: (brief: WardRoundBrief) => void;
}

export function SummaryTab({ chart, briefing, onAdopt }: SummaryTabProps) {
  const { admission, hospitalId, admissionId } = chart;
  // Created once here and handed to both the billing card and the discharge, so the two work from
  // the same deferral. Calling the hook in each of them would give two separate results.
  const deferral = useDeferral(chart);
  // Takes the patient's id as an argument because the admission may not be read yet; the button
  // that calls this is drawn once the id is known. The hospital and admission go along as route
  // parameters.
  const openCarePlan = (patientId: string) =>
    router.push({
      pathname: '/care-plan/[patientId]',
      params: { patientId, resourceKind: 'admission', hospitalId, admissionId },
    });
  const patientId = admission?.patientId;
  return (
    <Columns>
      <Column>
        <BriefCard briefing={briefing} onAdopt={chart.isWritable ? onAdopt : undefined} />
        {chart.reviews.map((review, place) => (
          <ReviewCard key={place} review={review} />
        ))}
        {admission?.isDischarged && <DischargeSummaryCard discharge={admission.discharge} />}
        <AdmissionCard admission={admission} />
        {!!patientId && <Button label="📋 View care plan" variant="outline" onPress={() => openCarePlan(patientId)} />}
        <TimelineCard of={chart.reads.timeline} />
      </Column>
      <Column>
        <BillingCard chart={chart} deferral={deferral} />
        <RequestReview chart={chart} brief={briefing.brief} />
        <Transfer chart={chart} />
        <Discharge chart={chart} deferral={deferral} />
      </Column>
    </Columns>
  );
}

/**
 * Also drawn while the admission is null: the diagnosis, admission date and code status then show
 * a dash, and the other two facts are passed as undefined.
 */
const AdmissionCard = ({ admission }: { admission: Admission | null }) => (
  <Card title="Admission" gap="md">
    <Facts
      facts={[
        ['Primary diagnosis', admission?.primaryDiagnosis ?? '—'],
        ['Secondary', admission?.secondaryDiagnoses],
        ['Admitted', formatDate(admission?.admittedAt) || '—'],
        ['Expected discharge', admission?.expectedDischarge],
        ['Code status', admission?.codeStatus || '—'],
      ]}
    />
  </Card>
);
