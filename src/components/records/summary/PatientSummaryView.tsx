import { LongitudinalSynthesisCard } from '@/components/consult/brief/LongitudinalSynthesisCard';
import { Column, Columns } from '@/ui/Columns';
import { Facts } from '@/ui/Facts';
import { Marks } from '@/ui/Marks';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';

import { AdherenceHistoryCard } from '../cards/AdherenceHistoryCard';
import { PatientCard } from '../cards/PatientCard';
import { PendingRefillsCard } from '../cards/PendingRefillsCard';
import { RadiologyReportCard } from '../cards/RadiologyReportCard';
import { RecordRows } from '../cards/RecordLines';
import { usePatientCare } from '../cards/usePatientCare';
import { LinesCard, SectionCard } from './SectionCard';
import { AllergiesCard, RecentVitalsCard } from './SummaryCards';
import type { SummaryRecord } from './summaryRecord';

interface PatientSummaryViewProps {
  summary: SummaryRecord;
  onRefreshSummary?: () => void;
}

/** Who the patient is and how they stand, then what has been done for them. Give it the patient's id as its `key`. */
export function PatientSummaryView({ summary, onRefreshSummary }: PatientSummaryViewProps) {
  const { patient, synthesis, conditions, context, prescriptions, reports, imagingOrders } = summary;
  const { adherence, refills, desk } = usePatientCare(patient.patientId, 'open', () => onRefreshSummary?.());
  return (
    <>
      <Columns>
        <Column>
          <PatientCard name={patient.name} caption={patient.caption} bloodType={patient.bloodType}>
            <Facts
              facts={[
                ['Date of birth', patient.dateOfBirth],
                ['Phone', patient.phone],
                ['Record', !patient.isRegistered && 'Walk-in (not registered)'],
              ]}
            />
          </PatientCard>
          {synthesis && <LongitudinalSynthesisCard synthesis={synthesis} withTrends />}
          <AllergiesCard allergies={summary.allergies} />
          <SectionCard title="Chronic conditions" count={conditions.length} none="None recorded.">
            <Marks marks={conditions.map((condition) => [condition, 'neutral'])} />
          </SectionCard>
          <LinesCard title="Current medications" lines={summary.medications} none="None recorded." />
          {context.length > 0 && (
            <SectionCard title="Additional baseline & intake context">
              <Facts stacked facts={context} />
            </SectionCard>
          )}
          <RecentVitalsCard vitals={summary.vitals} />
        </Column>
        <Column>
          <LinesCard
            title="Prior visits"
            lines={summary.visits}
            onOpen={desk.actions.onOpenPriorVisit}
            none="No prior visits on record."
          />
          {adherence && <AdherenceHistoryCard adherence={adherence} variant="summary" />}
          <PendingRefillsCard
            title="Pending Refill Renewal Requests"
            requests={refills}
            prescriptions={prescriptions}
            {...desk.actions}
          />
          <LinesCard title="Prescriptions" lines={prescriptions} none="No prescriptions on record." />
          <LinesCard title="Recent lab results" lines={summary.labResults} none="No lab results on record." />
          <SectionCard
            title="Radiology & Imaging"
            count={reports.length + imagingOrders.length}
            none="No radiology orders or reports on record."
          >
            {reports.map((report, place) => (
              <RadiologyReportCard key={place} report={report} orders={imagingOrders} variant="summary" />
            ))}
            <RecordRows lines={imagingOrders} />
          </SectionCard>
          <LinesCard
            title="Inpatient Discharge Summaries"
            lines={summary.discharges}
            none="No inpatient discharge summaries on record."
          />
          <LinesCard
            title="Cross-Specialty Clinic Notes"
            lines={summary.clinicNotes}
            none="No cross-specialty clinic notes on record."
          />
        </Column>
      </Columns>
      {summary.isBlank && (
        <Text muted center>
          No prior records for this patient yet.
        </Text>
      )}
      <Subject name={patient.name}>{desk.sheets}</Subject>
    </>
  );
}
