import { sumOf } from '@/core/rules/numbers';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';

import { amountOf, type MedicationRow } from './medicationRow';
import { type PharmacyCommercialTerms, revenueShare } from './platformFee';

/** What the platform earns on the prices as they stand in the fields. */
export function FeePreview({ rows, terms }: { rows: MedicationRow[]; terms: PharmacyCommercialTerms }) {
  const gross = sumOf(rows.map((row) => amountOf(row, Number(row.quantity) || 1)));
  const { percentage, feeModel, platformFeeAmount, netPharmacyAmount } = revenueShare(gross, terms);
  return (
    <Card
      title={`Financial Preview (${percentage}% · ${feeModel === 'deducted' ? 'Deducted' : 'Add-on'})`}
      elevation="none"
    >
      <Row wrap between>
        <Text variant="caption">{`Gross: ₦${gross.toLocaleString()}`}</Text>
        <Caption tone="primary" text={`Quenmara: ₦${platformFeeAmount.toLocaleString()}`} />
        <Caption tone="success" text={`Pharmacy: ₦${netPharmacyAmount.toLocaleString()}`} />
      </Row>
    </Card>
  );
}
