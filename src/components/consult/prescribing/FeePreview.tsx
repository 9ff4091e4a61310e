import { sumOf } from '@/core/rules/numbers';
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
    <Card elevation="none" gap="sm">
      <Text variant="label">{`Financial Preview (${percentage}% · ${feeModel === 'deducted' ? 'Deducted' : 'Add-on'})`}</Text>
      <Row wrap between>
        <Text variant="caption">{`Gross: ₦${gross.toLocaleString()}`}</Text>
        <Text variant="caption" tone="primary">{`Quenmara: ₦${platformFeeAmount.toLocaleString()}`}</Text>
        <Text variant="caption" tone="success">{`Pharmacy: ₦${netPharmacyAmount.toLocaleString()}`}</Text>
      </Row>
    </Card>
  );
}
