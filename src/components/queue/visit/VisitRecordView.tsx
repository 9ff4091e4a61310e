import type { ReactNode } from 'react';

import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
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
      <Card gap="xs">
        <Row between>
          <Text variant="heading" grow>
            {visit.type}
          </Text>
          {!!visit.status && <StatusBadge status={visit.status} />}
        </Row>
        <Caption text={visit.date && `Date: ${visit.date}`} />
        <Caption text={visit.clinician && `Clinician: ${visit.clinician}`} />
        <Caption text={visit.facility && `Facility: ${visit.facility}`} />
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
          {codes.length > 0 && (
            <Row wrap>
              {codes.map((code, place) => (
                <StatusBadge key={place} label={code} tone="neutral" dot={false} />
              ))}
            </Row>
          )}
        </Card>
      )}
      {notes && (
        <Titled title="Clinical & SOAP Notes">
          <Facts stacked facts={notes} />
        </Titled>
      )}
      {intake && (
        <Titled title="Intake Summary">
          {!!intake.complaint && <Text variant="bodyMedium">Complaint: {intake.complaint}</Text>}
          {!!intake.narrative && <Text>{intake.narrative}</Text>}
          {!!intake.redFlags && <Text tone="danger">Red Flags: {intake.redFlags}</Text>}
        </Titled>
      )}
      {vitals.length > 0 && (
        <Titled title={`Vitals (${vitals.length})`}>
          {vitals.map(({ time, summary }, place) => (
            <Stack key={place} gap="none">
              <Caption text={time} />
              <Text>{summary}</Text>
            </Stack>
          ))}
        </Titled>
      )}
      {prescriptions.length > 0 && (
        <Titled title={`Prescriptions (${prescriptions.length})`}>
          {prescriptions.map((prescription, place) => (
            <Item key={place} {...prescription} />
          ))}
        </Titled>
      )}
      {labOrders.length + labResults.length > 0 && (
        <Titled title={`Labs (${labOrders.length} orders · ${labResults.length} results)`}>
          {[...labOrders, ...labResults].map((lab, place) => (
            <Item key={place} {...lab} />
          ))}
        </Titled>
      )}
    </>
  );
}

const Titled = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card gap="md">
    <Text variant="label" role="heading">
      {title}
    </Text>
    {children}
  </Card>
);

const Item = (item: { title: string; status?: string; reading?: string; remark?: string }) => (
  <Stack gap="xs">
    <Row between align="start">
      <Text grow>{item.title}</Text>
      {!!item.status && <StatusBadge status={item.status} />}
    </Row>
    {!!item.reading && <Text variant="label">{item.reading}</Text>}
    <Caption text={item.remark} />
  </Stack>
);
