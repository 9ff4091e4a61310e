import { formatDate } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';
import { spacing } from '@/ui/tokens';

import { extractRefillMedTitle, type RefillRequest } from './refills';

export interface RefillActions {
  canManage?: boolean;
  onOpenPriorVisit?: (consultationId: string) => void;
  onOpenPatientChart?: (patientId: string, consultationId?: string, patientName?: string) => void;
  onReauthorize?: (request: RefillRequest) => void;
  onDecline?: (request: RefillRequest) => void;
}

interface PendingRefillItemCardProps extends RefillActions {
  request: RefillRequest;
  consultationId?: string;
  /** In a list of several patients' requests. */
  showPatient?: boolean;
}

export function PendingRefillItemCard({ request, consultationId, showPatient, ...can }: PendingRefillItemCardProps) {
  const { patientId, patientName, pharmacyName, requestedAt, notes } = request;
  const { canManage = false, onOpenPriorVisit, onOpenPatientChart, onReauthorize, onDecline } = can;
  return (
    <Card elevation="none" padding={spacing.md} gap="sm">
      <CardHead title={extractRefillMedTitle(request)}>
        <StatusBadge label="Pending" tone="warning" dot={false} />
      </CardHead>
      {showPatient && !!patientName && <Text variant="label">Patient: {patientName}</Text>}
      <Caption
        text={dots(`Requested ${formatDate(requestedAt) || 'recently'}`, pharmacyName && `Pickup: ${pharmacyName}`)}
      />
      {!!notes && (
        <Text variant="caption" style={{ fontStyle: 'italic' }}>
          “{notes}”
        </Text>
      )}
      <Row wrap between>
        <SmallButtons
          buttons={[
            !!consultationId &&
              !!onOpenPriorVisit && {
                label: 'View Prior Visit',
                variant: 'outline',
                onPress: () => onOpenPriorVisit(consultationId),
              },
            !!patientId &&
              !!onOpenPatientChart && {
                label: 'Patient Chart',
                variant: 'ghost',
                onPress: () => onOpenPatientChart(patientId, consultationId, patientName),
              },
          ]}
        />
        <SmallButtons
          buttons={[
            canManage && !!onReauthorize && { label: 'Reauthorize', onPress: () => onReauthorize(request) },
            canManage && !!onDecline && { label: 'Decline', variant: 'danger', onPress: () => onDecline(request) },
          ]}
        />
      </Row>
    </Card>
  );
}
