import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Marks } from '@/ui/Marks';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { ClinicalVisitRecord } from './visitRecord';

/** A past visit, section by section; what it doesn't hold takes no room. */
export function VisitRecordView({ visit }: { visit: ClinicalVisitRecord }) {
  const { complaint, diagnosis, codes, notes, intake, vitals, prescriptions, labOrders, labResults } = visit;
  return (
    <>
      <Card>
        <CardHead
          title={visit.type}
          caption={[
            visit.date && `Date: ${visit.date}`,
            visit.clinician && `Clinician: ${visit.clinician}`,
            visit.facility && `Facility: ${visit.facility}`,
          ]}
        >
          {!!visit.status && <StatusBadge status={visit.status} />}
        </CardHead>
      </Card>
      {(!!complaint || !!diagnosis || codes.length > 0) && (
        <Card gap="md">
          <Facts
            stacked
            facts={[
              ['Chief Complaint', complaint],
              ['Diagnosis', diagnosis && <Text strong>{diagnosis}</Text>],
            ]}
          />
          <Marks marks={codes.map((code) => [code, 'neutral'])} />
        </Card>
      )}
      {notes && (
        <Card title="Clinical & SOAP Notes">
          <Facts stacked facts={notes} />
        </Card>
      )}
      {intake && (
        <Card title="Intake Summary">
          {!!intake.complaint && <Text variant="bodyMedium">Complaint: {intake.complaint}</Text>}
          {!!intake.narrative && <Text>{intake.narrative}</Text>}
          {!!intake.redFlags && <Text tone="danger">Red Flags: {intake.redFlags}</Text>}
        </Card>
      )}
      {vitals.length > 0 && (
        <Card title={`Vitals (${vitals.length})`}>
          {vitals.map(({ time, summary }, place) => (
            <Stack key={place} gap="none">
              <Caption text={time} />
              <Text>{summary}</Text>
            </Stack>
          ))}
        </Card>
      )}
      {prescriptions.length > 0 && (
        <Card title={`Prescriptions (${prescriptions.length})`}>
          {prescriptions.map((prescription, place) => (
            <Item key={place} {...prescription} />
          ))}
        </Card>
      )}
      {labOrders.length + labResults.length > 0 && (
        <Card title={`Labs (${labOrders.length} orders · ${labResults.length} results)`}>
          {[...labOrders, ...labResults].map((lab, place) => (
            <Item key={place} {...lab} />
          ))}
        </Card>
      )}
    </>
  );
}

const Item = (item: { title: string; status?: string; reading?: string; remark?: string }) => (
  <Stack gap="xs">
    <Row between wrap>
      <Text>{item.title}</Text>
      {!!item.status && <StatusBadge status={item.status} />}
    </Row>
    {!!item.reading && <Text variant="label">{item.reading}</Text>}
    <Caption text={item.remark} />
  </Stack>
);
