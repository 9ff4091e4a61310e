import { useState } from 'react';

import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { changedAt } from '@/core/rules/lists';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { FormSheet } from '@/ui/FormSheet';
import { Input } from '@/ui/Input';
import { Row } from '@/ui/Row';

interface PrescriberProps {
  prescription: Prescription;
  reload: () => Promise<void>;
}

/** Until a site has it, who wrote a prescription may change it or take it back. */
export function PrescriberOffers({ prescription: rx, reload }: PrescriberProps) {
  const [sheet, setSheet] = useState<'modify' | 'cancel'>();
  const close = () => setSheet(undefined);
  return (
    <>
      <Row equal>
        <Button label="Modify" variant="outline" onPress={() => setSheet('modify')} />
        <Button label="Cancel Rx" variant="danger" onPress={() => setSheet('cancel')} />
      </Row>
      {sheet === 'modify' && <ModifySheet prescription={rx} reload={reload} onClose={close} />}
      <FormSheet
        visible={sheet === 'cancel'}
        onClose={close}
        keepsDraft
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
        refresh={reload}
      />
    </>
  );
}

function ModifySheet({ prescription: rx, reload, onClose }: PrescriberProps & { onClose: () => void }) {
  const [medications, setMedications] = useState(() =>
    rx.medications.map(({ name, dosage = '', frequency = '', duration = '' }) => ({
      name,
      dosage,
      frequency,
      duration,
    })),
  );
  const change = (place: number, field: string, typed: string) =>
    setMedications((now) => changedAt(now, place, { [field]: typed }));
  return (
    <FormSheet
      visible
      onClose={onClose}
      title="Modify Prescription"
      intro="Edit medication details below. Changes apply to the pending prescription."
      above={medications.map((line, place) => (
        <Card key={place} title={line.name} gap="sm" elevation="none">
          {REGIMEN.map(([field, label, placeholder]) => (
            <Input
              key={field}
              label={label}
              placeholder={placeholder}
              value={line[field]}
              onChangeText={(typed) => change(place, field, typed)}
            />
          ))}
        </Card>
      ))}
      fields={[{ name: 'instructions', label: 'Instructions', placeholder: 'Take with food, etc.', multiline: true }]}
      initial={{ instructions: rx.instructions }}
      submit="Save Changes"
      send={({ instructions }) => pharmacyApi.modifyPrescription(rx.id, { medications, instructions })}
      ok={rx.workflowStatus ? 'Revised and resubmitted for pharmacist review' : 'Prescription modified'}
      fail="Could not modify prescription"
      refresh={reload}
    />
  );
}

const REGIMEN = [
  ['dosage', 'Dosage', 'e.g. 500mg'],
  ['frequency', 'Frequency', 'e.g. twice daily'],
  ['duration', 'Duration', 'e.g. 7 days'],
] as const;
