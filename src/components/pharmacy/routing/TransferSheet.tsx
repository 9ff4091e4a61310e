import { useState } from 'react';

import { pharmacyApi } from '@/core/api/endpoints/pharmacy';
import { leavesOpen } from '@/core/api/errors';
import { fieldsOf } from '@/core/base/readers';
import type { Prescription } from '@/core/rules/clinical/prescription';
import { dots, firstStr } from '@/core/rules/words';
import { RadioRows } from '@/ui/fields/RadioRows';
import { Notice } from '@/ui/Notice';
import { stepOn } from '@/ui/sending/step';
import { FormSheet } from '@/ui/sheets/FormSheet';
import type { ToastOptions } from '@/ui/toast';

import { asShown } from '../dispensing/standing';
import { eligibleFor, type Partners } from '../partners';
import type { Desk } from '../prescription/desk';

interface TransferSheetProps {
  visible: boolean;
  prescription: Prescription;
  partners: Partners;
  desk: Desk;
  onPin: (pin: string) => void;
  onClose: () => void;
}

export function TransferSheet({ visible, prescription: rx, partners, desk, onPin, onClose }: TransferSheetProps) {
  const [target, setTarget] = useState('');
  // The PIN came with the answer that was lost: the same transfer, sent again, tells it, whatever has become of the record.
  const [isLost, setLost] = useState(false);
  return (
    <FormSheet
      visible={visible}
      onClose={onClose}
      draft={`transfer ${rx.id}`}
      title="Transfer Prescription"
      intro="Transfer this prescription to another licensed pharmacy in the network, or release to Open Walk-In so the patient can claim at any partner counter with their 6-digit Transfer PIN."
      above={
        <>
          {!!partners.error && (
            <Notice
              tone="warning"
              text="Partner pharmacies could not be read"
              note={partners.error}
              button={{ label: 'Retry', onPress: partners.load }}
            />
          )}
          <RadioRows
            label="Target Partner Pharmacy (Leave empty for Open Walk-In)"
            options={[
              OPEN_WALK_IN,
              ...eligibleFor(rx, partners.list).map(({ transferId, name, place }) => ({
                value: transferId,
                label: name,
                hint: dots(place, `Facility: ${transferId}`),
              })),
            ]}
            value={target}
            onChange={setTarget}
          />
        </>
      }
      fields={[
        {
          name: 'reason',
          label: 'Reason for transfer',
          placeholder: 'e.g. Stock unavailable, patient requested transfer',
        },
      ]}
      submit="Confirm & Transfer Prescription"
      send={async ({ reason }) => {
        const answer = await desk.give(() =>
          pharmacyApi.transferPrescription(rx.id, {
            targetPharmacyId: target || null,
            reason: reason || 'Prescription transferred to partner pharmacy',
          }),
        );
        onPin(pinOf(answer));
        return answer;
      }}
      ok={newsOf}
      fail="Could not transfer prescription"
      step={isLost ? TRANSFER : stepOn(rx, (now) => ({ ...asShown(now), ...TRANSFER }), desk.readNow)}
      otherwise={(failure) => setLost(leavesOpen(failure))}
      refresh={desk.reload}
      then={() => {
        setTarget('');
        setLost(false);
      }}
    />
  );
}

/** It gives away what is left, however much that is. */
const TRANSFER = { by: 'transfer' };

const OPEN_WALK_IN = {
  value: '',
  label: 'Open Walk-In (Any Partner Pharmacy)',
  hint: 'Issues a 6-digit Transfer PIN for counter presentation anywhere.',
};

const pinOf = (answer: unknown): string => firstStr(fieldsOf(answer).transferPin) ?? '';

function newsOf(answer: unknown): string | ToastOptions {
  if (!fieldsOf(answer).prescriptionNumber) return 'Prescription transferred';
  // Long enough to write the PIN down, also for whoever has gone on.
  return { message: `Transferred! PIN: ${pinOf(answer)}`, variant: 'success', duration: 20_000 };
}
