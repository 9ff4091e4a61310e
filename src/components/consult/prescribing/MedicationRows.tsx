import { isSameDrug } from '@/core/rules/clinical/drugSuggestion';
import { dots, matchesSearch } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Autocomplete } from '@/ui/fields/Autocomplete';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Layers } from '@/ui/screens/Layers';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { searchDrugs } from './drugs';
import { MEDICATION_FORMS } from './forms';
import {
  blankRow,
  type MedicationRow,
  type Regimen,
  withChange,
  withDrug,
  withName,
  withQuantity,
  withUnitPrice,
} from './medicationRow';
import { REGIMENS, withRegimen } from './regimens';
import { Toggle } from './Toggle';

interface MedicationRowsProps {
  rows: MedicationRow[];
  /** Changes the rows as they are by then. */
  edit: (change: (rows: MedicationRow[]) => MedicationRow[]) => void;
  /** The patient's, which the sheet would cover. */
  allergies: string[];
  /** With regimens, prices and the over-the-counter mark. */
  full?: boolean;
}

/** The medications of a prescription, of which there is always at least one. */
export function MedicationRows({ rows, edit, allergies, full = false }: MedicationRowsProps) {
  const add = () => edit((now) => [...now, blankRow(Math.max(...now.map(({ key }) => key)) + 1)]);
  return (
    <Layers>
      {allergies.length > 0 && <Notice tone="danger" text={`⚠️ Allergies: ${allergies.join(', ')}`} />}
      {rows.map((row, place) => (
        <MedicationCard
          key={row.key}
          row={row}
          title={`Medication ${place + 1}`}
          full={full}
          edit={(change) => edit((now) => now.map((one) => (one.key === row.key ? change(one) : one)))}
          onRemove={rows.length > 1 ? () => edit((now) => now.filter(({ key }) => key !== row.key)) : undefined}
        />
      ))}
      <Button label="+ Add medication" variant="outline" size="sm" onPress={add} />
    </Layers>
  );
}

const FORM_CHOICES = MEDICATION_FORMS.map((form) => ({
  value: form,
  label: form,
  accessibilityLabel: `Medication form ${form}`,
}));

const REGIMEN_CHOICES = REGIMENS.map(({ id, icon, label }) => ({
  value: id,
  label: `${icon} ${label}`,
  accessibilityLabel: `${label} dosing`,
}));

interface MedicationCardProps {
  row: MedicationRow;
  title: string;
  full: boolean;
  edit: (change: (row: MedicationRow) => MedicationRow) => void;
  onRemove?: () => void;
}

function MedicationCard({ row, title, full, edit, onRemove }: MedicationCardProps) {
  const set = (change: Partial<MedicationRow>) => edit((now) => withChange(now, change));
  const isChosen = isSameDrug(row.name, row.suggestion.drug);
  const fullNotes =
    row.dosingType === 'fixed' ? 'Notes / Instructions' : `${row.dosingType.toUpperCase()} Instructions`;
  return (
    <Card elevation="none" accessibilityRole="group" accessibilityLabel={title}>
      <Layers>
        <Row>
          <Text variant="bodyMedium" strong grow>
            {title}
          </Text>
          {onRemove && (
            <Button
              label="Remove"
              accessibilityLabel={`Remove ${title}`}
              variant="dangerGhost"
              size="sm"
              fullWidth={false}
              onPress={onRemove}
            />
          )}
        </Row>
        <Choices
          label="Medication Type / Form"
          oneLine
          options={FORM_CHOICES}
          value={row.form}
          onChange={(form: string) => set({ form })}
        />
        {full && (
          <Choices
            label="Dosing Regimen"
            oneLine
            options={REGIMEN_CHOICES}
            value={row.dosingType}
            onChange={(regimen: Regimen) => edit((now) => withRegimen(now, regimen))}
          />
        )}
        <Autocomplete
          label="Drug name"
          placeholder="Start typing a medication…"
          value={row.name}
          onChangeText={(name) => edit((now) => withName(now, name))}
          fetchSuggestions={searchDrugs}
          getLabel={(drug) => drug.name}
          getSublabel={(drug) => dots(drug.genericName, drug.category)}
          onSelect={(drug) => edit((now) => withDrug(now, drug))}
        />
        <Row equal={180} gap="md">
          <Suggesting
            label="Dosage"
            value={row.dosage}
            options={isChosen ? row.dosageOptions : []}
            onChange={(dosage) => set({ dosage })}
          />
          <Suggesting
            label="Frequency"
            value={row.frequency}
            options={isChosen ? row.frequencyOptions : []}
            onChange={(frequency) => set({ frequency })}
          />
        </Row>
        <Row equal gap="md">
          <Input
            label="Duration"
            placeholder="e.g. 7 days"
            value={row.duration}
            onChangeText={(duration) => set({ duration })}
          />
          <Input
            label="Quantity"
            placeholder="Auto-calc"
            keyboardType="numeric"
            value={row.quantity}
            onChangeText={(typed) => edit((now) => withQuantity(now, typed))}
          />
        </Row>
        <Input
          label={full ? fullNotes : 'Notes'}
          placeholder={full ? 'e.g. Morning 10mg, Night 20mg with food' : 'e.g. Take after meals'}
          multiline={row.dosingType !== 'fixed'}
          value={row.notes}
          onChangeText={(notes) => set({ notes })}
        />
        {full && (
          <Stack>
            <Toggle
              isOn={row.isOtc}
              on="Over-The-Counter (OTC)"
              off="POM (Prescription-Only)"
              onChange={(isOtc) => set({ isOtc })}
            />
            <Row equal gap="md">
              <Input
                label="Unit Price (₦)"
                placeholder="e.g. 1500"
                keyboardType="numeric"
                value={row.unitPrice}
                onChangeText={(typed) => edit((now) => withUnitPrice(now, typed))}
              />
              <Input
                label="Total Cost (₦)"
                placeholder="e.g. 3000"
                keyboardType="numeric"
                value={row.totalPrice}
                onChangeText={(totalPrice) => set({ totalPrice, totalFollows: false })}
              />
            </Row>
          </Stack>
        )}
      </Layers>
    </Card>
  );
}

interface SuggestingProps {
  label: string;
  value: string;
  options: string[];
  onChange: (text: string) => void;
}

/** Offers what is usual for the picked drug. */
const Suggesting = ({ label, value, options, onChange }: SuggestingProps) => (
  <Autocomplete
    label={label}
    value={value}
    onChangeText={onChange}
    fetchSuggestions={async (typed) => options.filter((one) => matchesSearch(typed, one))}
    getLabel={(option) => option}
    minChars={0}
    debounceMs={0}
    emptyText="Select a drug first"
  />
);
