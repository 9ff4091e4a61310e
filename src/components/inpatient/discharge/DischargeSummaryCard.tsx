import { formatDateTime } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Facts } from '@/ui/Facts';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';

import type { Admission } from '../admission/admission';
import { CardTitle } from '../CardTitle';

export const DischargeSummaryCard = ({ discharge }: Pick<Admission, 'discharge'>) => (
  <Card gap="md">
    <Row between wrap>
      <CardTitle>Signed Discharge Summary</CardTitle>
      <StatusBadge label="Discharged" tone="success" />
    </Row>
    <Facts
      facts={[
        ['Disposition', discharge.disposition || 'Routine / Home'],
        ['Condition', discharge.condition || 'Improved'],
        ['Discharged At', formatDateTime(discharge.at) || '—'],
        ['Discharged By', discharge.by ?? 'Attending Physician'],
      ]}
    />
    <Facts
      stacked
      facts={[
        ['Clinical Summary', discharge.summary],
        ['Follow-up Plan & Instructions', discharge.instructions],
      ]}
    />
    {!!discharge.documentNumber && (
      <Caption text={`🔒 Signed Document #${discharge.documentNumber} · v${discharge.documentVersion}`} />
    )}
  </Card>
);
