import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/lab/labOrder';
import { Bullets } from '@/ui/Bullets';
import { Caption } from '@/ui/Caption';
import { Checkbox } from '@/ui/fields/Checkbox';
import { Choices } from '@/ui/fields/Choices';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { compact, useSheetFields } from '@/ui/sending/useFields';
import { FormSheet } from '@/ui/sheets/FormSheet';

import { isPaidSince } from '../front-desk/settlement';
import { PatientCard } from '../orders/PatientCard';
import type { OrderSheetProps } from '../orders/sheetProps';
import { labStep } from '../orders/steps';

const LAB_RELEASE_MODES = [
  {
    value: 'strict_four_eyes',
    label: 'Four-Eyes',
    hint: 'Standard ISO 15189 second-reviewer release (validator ≠ result entry scientist).',
  },
  {
    value: 'solo_mlscn_self_release',
    label: 'Solo MLSCN',
    hint: 'Authorized solo MLSCN waiver release with checklist sign-off (requires zero delta flags).',
  },
  {
    value: 'remote_telepathology_second_check',
    label: 'Telepathology',
    hint: 'Remote pathologist / senior scientist second-check release.',
  },
];

const resultOf = ({ resultId, deltaWarnings }: LabOrder) => JSON.stringify([resultId, deltaWarnings]);

const BLANK = { mode: 'strict_four_eyes', deltaReviewedNote: '' };

/** Signs results off. Whether the chosen mode's conditions are met is for the server to say. */
export function LabMlscnReleaseSheet({ order, labId, refresh, onClose }: OrderSheetProps) {
  const subject = `release ${order.id}`;
  const { fields, bind, bindChoice, send } = useSheetFields(`${subject} review`, BLANK);
  const { id, deltaWarnings, entityVersion = 0 } = order;
  // Whoever has verified a result has not verified its correction. A payment at the desk is none.
  const [verified, setVerified] = useState<LabOrder>();
  if (verified && isPaidSince(verified, order) && resultOf(verified) === resultOf(order)) setVerified(order);
  const isChecked = !!verified && (verified.entityVersion ?? 0) === entityVersion;
  const isFlagged = deltaWarnings.length > 0;
  return (
    <FormSheet
      visible
      onClose={onClose}
      title="MLSCN Result Release Sign-Off"
      readFirst
      above={
        <>
          <PatientCard order={order} />
          {isFlagged && (
            <Notice tone="warning" text={`Delta / Discordance Check Flagged (${deltaWarnings.length})`}>
              <Bullets lines={deltaWarnings} variant="caption" />
              <Input
                label="Delta Review Note (required)"
                placeholder="Confirm repeat test & specimen identity check"
                multiline
                {...bind('deltaReviewedNote')}
              />
            </Notice>
          )}
          <Choices label="Release Governance Mode" options={LAB_RELEASE_MODES} {...bindChoice('mode')} />
          <Caption text={LAB_RELEASE_MODES.find(({ value }) => value === fields.mode)?.hint} />
        </>
      }
      fields={[
        {
          name: 'interpretation',
          label: 'Validator Clinical Interpretation (optional)',
          placeholder: 'Concise pathologist / MLS comment for ordering clinician',
          multiline: true,
        },
      ]}
      canSubmit={() => isChecked}
      check={() =>
        isFlagged &&
        !fields.deltaReviewedNote.trim() &&
        'Provide a delta review note confirming specimen identity before release.'
      }
      send={({ interpretation }) =>
        send(() =>
          laboratoryApi.validate(id, compact({ ...fields, interpretation, soloReleaseChecklistCompleted: isChecked })),
        )
      }
      step={labStep('release', order, labId)}
      submit="Authorize & Release Result"
      ok="Results signed off (MLSCN) and released with verification QR"
      fail="Could not complete MLSCN release sign-off"
      buzz="success"
      thing={subject}
      // The sheet waits for the list, which until then would offer the same release again.
      then={refresh}
      otherwise={refresh}
    >
      <Checkbox
        label="I verify specimen match, IQC/Westgard pass, and authorize MLSCN clinical release"
        checked={isChecked}
        onChange={(isOn) => setVerified(isOn ? order : undefined)}
      />
    </FormSheet>
  );
}
