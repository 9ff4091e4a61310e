import { dots } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type DispenseSelectionLine, isCounted } from './selection';
import { Stepper } from './Stepper';

interface MedicationCardProps {
  line: DispenseSelectionLine;
  /** Absent while the prescription can't be dispensed: the line is only read. */
  onChange?: (change: Partial<DispenseSelectionLine>) => void;
}

export function MedicationCard({ line, onChange }: MedicationCardProps) {
  const { checked, qty, original, subNote } = line;
  const name = line.name || 'Medication';
  return (
    <Card gap="sm">
      {onChange ? (
        <Checkbox label={name} checked={checked} onChange={() => onChange({ checked: !checked })} />
      ) : (
        <Text variant="bodyMedium">{name}</Text>
      )}
      <Row wrap between>
        <Text variant="label">
          {dots(line.dosage, line.frequency, line.duration, line.route) || 'No dosage details'}
        </Text>
        {line.controlled && <StatusBadge label="Controlled" tone="urgent" />}
      </Row>
      <Caption text={line.remarks} />
      {onChange && checked && !isCounted(original) && (
        <Caption tone="warning" text="No quantity was prescribed: it is counted when it is handed over." />
      )}
      {onChange && checked && isCounted(original) && (
        <>
          <Row gap="md">
            <Text variant="label">Qty</Text>
            <Stepper name={name} value={qty} max={original} onChange={(to) => onChange({ qty: to })}>
              <Text variant="heading" aria-live="polite">
                {qty}
              </Text>
            </Stepper>
            {qty !== original && <Text variant="label" tone="warning">{`of ${original}`}</Text>}
          </Row>
          <Input
            label="Substitution note (optional)"
            value={subNote}
            onChangeText={(typed) => onChange({ subNote: typed })}
          />
        </>
      )}
    </Card>
  );
}
