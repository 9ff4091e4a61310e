import { text } from '@/core/base/readers';
import type { LiveResult } from '@/core/data/useReading';
import { usePoll } from '@/core/data/usePoll';
import { naira } from '@/core/rules/money';
import { formatDateTime, timeAgo } from '@/core/rules/time';
import { dots } from '@/core/rules/words';
import { BackNav } from '@/ui/BackNav';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { Field } from '@/ui/fields/Field';
import { ListRow } from '@/ui/lists/ListRow';
import { RecordState } from '@/ui/lists/RecordState';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/screens/Screen';
import { StatusBadge } from '@/ui/StatusBadge';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';
import { useNow } from '@/ui/useNow';
import { useRouteParams } from '@/ui/screens/useRouteParams';

import { PaymentCard } from '../payment/PaymentCard';
import { PreliminaryReportSheet } from '../reports/PreliminaryReportSheet';
import { ReportCard } from '../reports/ReportCard';
import { useReport } from '../reports/useReport';
import { loadOrder } from './loadOrder';
import { PipelineCard } from './PipelineCard';
import { isOpen, type RadiologyOrder } from './radiologyOrder';
import { SafetyCard } from './SafetyCard';
import { StatusActions } from './StatusActions';
import { useOrderDesk } from './useOrderDesk';
import { useRadiologyRights } from './useRadiologyRights';

/** One imaging order, from its booking to a paid study with a signed report. */
export function ImagingOrderScreen() {
  const orderId = text(useRouteParams().id) ?? '';
  const poll = usePoll(() => loadOrder(orderId), { interval: 30_000, pollKey: orderId, focused: true });
  return (
    <Screen
      scroll
      title="Imaging order"
      subtitle={poll.data && (poll.data.patientName ?? 'Patient')}
      headerLeft={<BackNav />}
      refreshing={poll.isRefreshing}
      onRefresh={poll.refresh}
    >
      <RecordState of={poll} skeletons={3}>
        {(order) => (
          <Subject name={order.patientName ?? order.orderNumber}>
            <Order key={orderId} order={order} poll={poll} />
          </Subject>
        )}
      </RecordState>
    </Screen>
  );
}

function Order({ order, poll }: { order: RadiologyOrder; poll: LiveResult<RadiologyOrder> }) {
  const mayExamine = useRadiologyRights()('examine');
  const desk = useOrderDesk(order, poll);
  const report = useReport(order);
  const hasPipeline = mayExamine && order.status !== 'cancelled';
  return (
    <>
      <Columns>
        <Column>
          <HeaderCard order={order} />
          <SafetyCard desk={desk} />
          <StudiesCard order={order} />
          <PaymentCard desk={desk} />
          {!!order.referringNotes && (
            <Card>
              <Field label="Referring physician notes" value={order.referringNotes} />
            </Card>
          )}
        </Column>
        {(hasPipeline || !!order.resultId) && (
          <Column>
            {hasPipeline && <PipelineCard desk={desk} report={report} />}
            {mayExamine && isOpen(order) && <StatusActions desk={desk} />}
            {!!order.resultId && <ReportCard key={order.resultId} desk={desk} report={report} />}
          </Column>
        )}
      </Columns>
      <PreliminaryReportSheet desk={desk} report={report} />
    </>
  );
}

function HeaderCard({ order }: { order: RadiologyOrder }) {
  const { createdAt, scheduledAt, accessionNumber, priority, workflowStage, clinicalIndication } = order;
  const now = useNow(60_000);
  return (
    <Card gap="sm">
      <Row between wrap>
        <Text variant="heading">{order.patientName ?? 'Patient'}</Text>
        <StatusBadge status={order.status || 'pending'} />
      </Row>
      <Caption
        text={dots(
          !!createdAt && `Ordered ${timeAgo(createdAt, now)}`,
          order.orderNumber,
          accessionNumber && `ACC ${accessionNumber}`,
          priority !== 'routine' && priority.toUpperCase(),
        )}
      />
      {!!scheduledAt && <Text variant="label">{`Scan at ${formatDateTime(scheduledAt)}`}</Text>}
      {!!workflowStage && <Text variant="label" tone="primary">{`Pipeline stage: ${workflowStage}`}</Text>}
      {!!clinicalIndication && <Text>{clinicalIndication}</Text>}
    </Card>
  );
}

const StudiesCard = ({ order: { studies } }: { order: RadiologyOrder }) => (
  <Card rows={studies.length > 0}>
    {studies.length === 0 && <Text muted>No studies listed on this order.</Text>}
    {studies.map(({ name = 'Study', modality, bodyPart, price }, place) => (
      <ListRow
        key={place}
        title={name}
        subtitle={dots(modality?.toUpperCase(), bodyPart)}
        right={price > 0 && <Text variant="label">{naira(price)}</Text>}
        divider={place < studies.length - 1}
      />
    ))}
  </Card>
);
