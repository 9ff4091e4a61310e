import { soon } from '@/core/base/within';
import { useLoad } from '@/core/data/useLoad';
import { dots, inWords } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Facts } from '@/ui/Facts';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import type { AuthenticPrescription } from './answers';
import { ReplayWarning } from './ReplayWarning';
import type { ScanDispensing } from './useScanDispensing';

interface AuthenticResultProps {
  prescription: AuthenticPrescription;
  mayDispense: boolean;
  dispensing: ScanDispensing;
  onDone: () => void;
}

export function AuthenticResult({ prescription: rx, mayDispense, dispensing, onDone }: AuthenticResultProps) {
  const { id, number, medications } = rx;
  const { busy, claim, handOver } = dispensing;
  return (
    <>
      <Row wrap>
        <StatusBadge label="Authentic" tone="success" />
        {rx.isControlled && <StatusBadge label="Controlled medication" tone="warning" />}
      </Row>
      {rx.replayed && <ReplayWarning />}
      <Facts
        facts={[
          ['Prescription number', number ?? 'Not available'],
          ['Status', rx.status && inWords(rx.status)],
          ['Prescriber', rx.prescriber ?? 'Not available'],
          ['Issued', rx.issuedOn || 'Not available'],
        ]}
      />
      <Text variant="label">Medication order</Text>
      {medications.map(({ name, dosage, frequency, duration, route, remarks }, place) => (
        <Card key={place} elevation="none">
          <CardHead
            title={name || 'Medication'}
            caption={dots(dosage, frequency, duration, route) || 'Directions not provided'}
          />
          <Caption text={remarks} />
        </Card>
      ))}
      {!medications.length && (
        <Text tone="danger">
          No medication lines were returned. Do not dispense until the source order is reviewed.
        </Text>
      )}
      <Caption text="Public authenticity verification deliberately does not disclose patient name, date of birth, MRN, patient ID, contact details, or address." />
      {!!id && mayDispense && (
        <>
          <Button
            label={busy('claim') ? 'Claiming walk-in…' : '📥 Claim Walk-In at This Pharmacy'}
            disabled={busy()}
            onPress={claim}
          />
          <DispenseButtons dispensing={dispensing} wholeVariant="outline" />
        </>
      )}
      {!!id && <Button label="📄 Open Prescription Details" variant="outline" onPress={handOver} />}
      <Button label="Done" variant="ghost" onPress={onDone} />
    </>
  );
}

interface MatchResultProps {
  id: string;
  barcode: string;
  dispensing: ScanDispensing;
}

export function MatchResult({ id, barcode, dispensing }: MatchResultProps) {
  // What the server has confirmed can do without it.
  const { loading } = useLoad(id, () => soon(dispensing.readCopy()), { on: 'open' });
  const { copy } = dispensing;
  const names = copy?.medications.map(({ name }) => name) ?? [];
  return (
    <>
      <Notice
        tone="success"
        text="✓ Pack Barcode Matches Prescription"
        note={`Rx ${copy?.number ?? id} · Barcode ${barcode}`}
      />
      <Facts stacked facts={[['Patient', copy?.patientName]]} />
      {names.length > 1 && (
        <Notice
          tone="warning"
          text={`“Whole-Pack Dispense” records all ${names.length} medicines as handed over`}
          note={`${names.join(', ')}. For this pack alone, choose “Partial Dispense” and set the others to 0.`}
        />
      )}
      <DispenseButtons dispensing={dispensing} wholeVariant="primary" isReading={loading} />
      <Button label="📄 Open Prescription Details" variant="ghost" onPress={dispensing.handOver} />
    </>
  );
}

interface DispenseButtonsProps {
  dispensing: ScanDispensing;
  wholeVariant: 'primary' | 'outline';
  /** Nobody knows yet what the whole of it is. */
  isReading?: boolean;
}

const DispenseButtons = ({
  dispensing: { busy, isDispensing, dispenseWhole, openPartial },
  wholeVariant,
  isReading,
}: DispenseButtonsProps) => (
  <>
    <Button
      label="✅ Whole-Pack Dispense"
      variant={wholeVariant}
      loading={isDispensing}
      disabled={busy() || isReading}
      onPress={dispenseWhole}
    />
    <Button
      label="⚖️ Partial Dispense (-REM)"
      variant="outline"
      loading={busy('lines')}
      disabled={busy()}
      onPress={openPartial}
    />
  </>
);
