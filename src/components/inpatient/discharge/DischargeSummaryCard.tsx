import { formatDateTime } from '@/core/rules/time';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { StatusBadge } from '@/ui/StatusBadge';

import type { Admission } from '../admission/admission';

export const DischargeSummaryCard = ({ discharge }: Pick<Admission, 'discharge'>) => (
  <Card gap="md">
    <CardHead isHeading title="Signed Discharge Summary">
      <StatusBadge label="Discharged" tone="success" />
    </CardHead>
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
