import { openPatientChart } from '@/components/queue/links';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

interface PatientStatusProps {
  status: string;
  sessionId: string;
  patientName: string;
  /** Without an account there is no chart to open. */
  patientId?: string;
}

/** Where a walk-in stands, and the way to their earlier visits. */
export const PatientStatus = ({ status, sessionId, patientName, patientId }: PatientStatusProps) => (
  <Row between wrap>
    <StatusBadge status={status} />
    <SmallButtons
      variant="outline"
      buttons={[
        !!patientId && {
          label: 'Prior Visits & Chart',
          onPress: () => openPatientChart(patientId, sessionId, patientName),
        },
      ]}
    />
  </Row>
);
