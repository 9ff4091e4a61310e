import { type ReactNode, useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import type { ReadResult } from '@/core/data/useReading';
import { statusIn } from '@/core/rules/statusIn';
import { dots } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Choices } from '@/ui/fields/Choices';
import { Field } from '@/ui/fields/Field';
import { Notice } from '@/ui/Notice';
import { FormSheet } from '@/ui/sheets/FormSheet';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';
import { useErrorToast } from '@/ui/useErrorToast';

import type { Chart } from '../admission/useChart';
import { useBedChoice } from './useBedChoice';
import type { HospitalWard, WardBed } from './wards';

/** Moves the patient to a free bed: the button and its sheet. */
export function Transfer({ chart }: { chart: Chart }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      {chart.allows('transfer') && <Button label="Transfer bed" variant="outline" onPress={() => setOpen(true)} />}
      {isOpen && <TransferSheet chart={chart} onClose={() => setOpen(false)} />}
    </>
  );
}

function TransferSheet({ chart, onClose }: { chart: Chart; onClose: () => void }) {
  const { hospitalId, admissionId, admission } = chart;
  const location = dots(admission?.wardId, admission?.bedId);
  const {
    wards,
    wardId,
    beds,
    freeBeds,
    bedId = '',
    chooseWard,
    chooseBed,
  } = useBedChoice(hospitalId, {
    offer: (all) => all.filter(statusIn('available')),
    firstWardId: admission?.wardId,
  });
  return (
    <FormSheet
      visible
      onClose={onClose}
      title="Transfer bed"
      // Why somebody was moved to where they lie now is no reason to move them on.
      thing={`transfer ${admissionId} from ${location}`}
      intro={`Transfer ${chart.patientName} to an available bed in this facility.`}
      above={
        <>
          <Card elevation="none">
            <Field label="Current location" value={location || 'Unassigned'} />
          </Card>
          <Offer title="Target Ward" of={wards}>
            {wardId ? (
              <Choices
                label="Target Ward"
                hideLabel
                options={wards.data?.map(wardChoice) ?? []}
                value={wardId}
                onChange={(other: string) => other !== wardId && chooseWard(other)}
              />
            ) : (
              <Text muted>No wards configured for this facility.</Text>
            )}
          </Offer>
          <Offer title="Target Bed (Available only)" of={beds}>
            {!wardId && <Text muted>Select a ward to view available beds.</Text>}
            {!!wardId && !freeBeds.length && <Text tone="warning">No available beds in this ward.</Text>}
            <Choices
              label="Target Bed"
              hideLabel
              options={freeBeds.map(bedChoice)}
              value={bedId}
              onChange={chooseBed}
            />
          </Offer>
        </>
      }
      fields={[
        {
          name: 'reason',
          label: 'Reason for transfer (optional)',
          placeholder: 'e.g. Clinical step-down, isolation, patient request…',
          multiline: true,
        },
      ]}
      canSubmit={() => !!bedId}
      check={() =>
        chart.isWritable
          ? !bedId && 'Please select an available target bed'
          : 'Bed transfer is not available for the current admission scope'
      }
      submit="Confirm transfer"
      send={({ reason }) =>
        inpatientApi.transferBed(hospitalId, admissionId, {
          newWardId: wardId,
          newBedId: bedId,
          reason: reason.trim() || undefined,
        })
      }
      ok="Patient transferred to new bed"
      fail="Could not transfer patient"
      refresh={() => Promise.all([chart.reload(), beds.reload()])}
    />
  );
}

const wardChoice = ({ id, name, availableBeds }: HospitalWard) => ({
  value: id,
  label: availableBeds === null ? name : `${name} (${availableBeds} free)`,
});

const bedChoice = ({ id, number, bedNumber, type = 'standard' }: WardBed) => ({
  value: id,
  label: `Bed ${number ?? bedNumber ?? id}${type === 'standard' ? '' : ` (${type})`}`,
});

/** A list that couldn't be read says so: "no beds" would send the patient elsewhere. */
function Offer({ title, of, children }: { title: string; of: ReadResult<unknown>; children: ReactNode }) {
  const { loading, error, refresh } = of;
  useErrorToast(of);
  return (
    <Stack gap="sm">
      <Text variant="label" muted>
        {title}
      </Text>
      {loading && <Skeleton height={44} />}
      {!loading &&
        (error ? (
          <Notice tone="danger" text={error.message} button={{ label: 'Retry', onPress: refresh }} />
        ) : (
          children
        ))}
    </Stack>
  );
}
