import { useState } from 'react';

import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import {
  calculateMedicationQuantity,
  isSoldWhole,
  sanitizeQuantityInput,
} from '@/core/rules/clinical/medicationQuantity';
import type { Prescription, PrescriptionLine } from '@/core/rules/clinical/prescription';
import { readNumber, valueOf } from '@/core/rules/typed';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Input } from '@/ui/fields/Input';
import { Row } from '@/ui/Row';
import { useSheetDraft } from '@/ui/sending/useDraft';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { openLinesOf } from '../dispensing/standing';
import type { Desk } from '../prescription/desk';

interface PrescriberProps {
  prescription: Prescription;
  desk: Desk;
}

/** Until a site has it, who wrote a prescription may change it or take it back. */
export function PrescriberOffers({ prescription: rx, desk }: PrescriberProps) {
  const [sheet, setSheet] = useState<'modify' | 'cancel'>();
  const close = () => setSheet(undefined);
  return (
    <>
      <Row equal>
        <Button label="Modify" variant="outline" onPress={() => setSheet('modify')} />
        <Button label="Cancel Rx" variant="danger" onPress={() => setSheet('cancel')} />
      </Row>
      {sheet === 'modify' && <ModifySheet prescription={rx} desk={desk} onClose={close} />}
      <FormSheet
        visible={sheet === 'cancel'}
        onClose={close}
        thing={`cancel ${rx.id}`}
        title="Cancel Prescription"
        intro="Are you sure you want to cancel this prescription? This action cannot be undone. The patient and pharmacy will be notified."
        fields={[
          { name: 'reason', label: 'Reason (optional)', placeholder: 'e.g. Incorrect dosage — will re-prescribe' },
        ]}
        submit="Confirm Cancel"
        submitVariant="danger"
        cancel="Go Back"
        send={({ reason }) => pharmacyApi.cancelPrescription(rx.id, reason || 'Cancelled by prescriber')}
        ok="Prescription cancelled"
        fail="Could not cancel prescription"
        step={desk.step}
        refresh={desk.reload}
      />
    </>
  );
}

function ModifySheet({ prescription: rx, desk, onClose }: PrescriberProps & { onClose: () => void }) {
  // Only what was typed: it stands over the record as it is now, and is for no other course.
  const [typed, setTyped, sendTyped] = useSheetDraft<Record<string, Typed>>(
    `revision ${rx.id} ${openLinesOf(rx.medications)}`,
    NOTHING_TYPED,
  );
  const lines = rx.medications.map((line, place) => revised(line, `${place} ${line.name}`, typed));
  const uncounted = lines.find(({ isChanged, quantity }) => isChanged && !countOf(quantity));
  return (
    <FormSheet
      visible
      onClose={onClose}
      thing={`revision ${rx.id}`}
      title="Modify Prescription"
      intro="Edit medication details below. Changes apply to the pending prescription."
      above={lines.map(({ key, name, isChanged, ...line }) => {
        const change = (to: Typed) => setTyped((now) => ({ ...now, [key]: { ...now[key], ...to } }));
        return (
          <Card key={key} title={name} gap="sm" elevation="none">
            {REGIMEN.map(([field, label, placeholder]) => (
              <Input
                key={field}
                label={label}
                placeholder={placeholder}
                value={line[field]}
                // A quantity that was typed for another course holds no longer.
                onChangeText={(text) => change({ [field]: text, quantity: undefined })}
              />
            ))}
            {isChanged && (
              <Input
                label="Quantity to dispense"
                keyboardType="number-pad"
                value={line.quantity}
                onChangeText={(text) => change({ quantity: sanitizeQuantityInput(text) })}
              />
            )}
          </Card>
        );
      })}
      fields={[{ name: 'instructions', label: 'Instructions', placeholder: 'Take with food, etc.', multiline: true }]}
      initial={{ instructions: rx.instructions }}
      submit="Save Changes"
      check={() => uncounted && `Enter how much ${uncounted.name} is to be dispensed`}
      send={({ instructions }) => {
        const medications = lines.map(({ name, dosage, frequency, duration, quantity, isChanged }) => ({
          ...{ name, dosage, frequency, duration },
          ...(isChanged && { quantity: countOf(quantity) }),
        }));
        return sendTyped(() => pharmacyApi.modifyPrescription(rx.id, { medications, instructions }));
      }}
      ok={rx.workflowStatus ? 'Revised and resubmitted for pharmacist review' : 'Prescription modified'}
      fail="Could not modify prescription"
      refresh={desk.reload}
    />
  );
}

type Typed = Partial<Record<'dosage' | 'frequency' | 'duration' | 'quantity', string>>;

const NOTHING_TYPED = {};

/**
 * A line with what was typed over it. How much another course comes to is proposed only where the words are known to count
 * what is dispensed: "1 g" may be two tablets.
 */
function revised(line: PrescriptionLine, key: string, typed: Record<string, Typed>) {
  const { name, dosage = '', frequency = '', duration = '' } = line;
  const regimen = { dosage, frequency, duration, ...typed[key] };
  const isChanged = regimen.dosage !== dosage || regimen.frequency !== frequency || regimen.duration !== duration;
  const isCounted =
    !isSoldWhole(`${line.remarks} ${name}`) &&
    regimen.dosage === dosage &&
    calculateMedicationQuantity(frequency, duration, dosage) === line.prescribedQty;
  const counted = isCounted && calculateMedicationQuantity(regimen.frequency, regimen.duration, dosage);
  return { key, name, isChanged, ...regimen, quantity: regimen.quantity ?? String(counted || '') };
}

const countOf = (quantity: string): number => Math.trunc(valueOf(readNumber(quantity)) ?? 0);

const REGIMEN = [
  ['dosage', 'Dosage', 'e.g. 500mg'],
  ['frequency', 'Frequency', 'e.g. twice daily'],
  ['duration', 'Duration', 'e.g. 7 days'],
] as const;
