import { useState } from 'react';

import { laboratoryApi } from '@/core/api/endpoints/laboratory';
import type { LabOrder } from '@/core/rules/labOrder';
import { Bullets } from '@/ui/Bullets';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Checkbox } from '@/ui/Checkbox';
import { Choices } from '@/ui/Choices';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { Sheet } from '@/ui/Sheet';
import { Stack } from '@/ui/Stack';
import { useAction } from '@/ui/useAction';
import { compact, useFields } from '@/ui/useFields';
import { useLock } from '@/ui/useLock';

import { PatientCard } from '../orders/PatientCard';

const LAB_RELEASE_MODES = [
  {
    value: 'strict_four_eyes',
    label: 'Four-Eyes',
    description: 'Standard ISO 15189 second-reviewer release (validator ≠ result entry scientist).',
  },
  {
    value: 'solo_mlscn_self_release',
    label: 'Solo MLSCN',
    description: 'Authorized solo MLSCN waiver release with checklist sign-off (requires zero delta flags).',
  },
  {
    value: 'remote_telepathology_second_check',
    label: 'Telepathology',
    description: 'Remote pathologist / senior scientist second-check release.',
  },
];

interface LabMlscnReleaseSheetProps {
  order: LabOrder;
  onValidated: () => Promise<void>;
  onClose: () => void;
}

/** Signs results off. Whether the chosen mode's conditions are met is for the server to say. */
export function LabMlscnReleaseSheet({ order, onValidated, onClose }: LabMlscnReleaseSheetProps) {
  const { fields, bind, set } = useFields({ mode: 'strict_four_eyes', interpretation: '', deltaReviewedNote: '' });
  const [isChecked, setChecked] = useState(false);
  const { run, busy } = useAction();
  const isLocked = useLock(busy());
  const { deltaWarnings } = order;

  const release = async () => {
    const body = compact({ ...fields, soloReleaseChecklistCompleted: isChecked });
    const isDone = await run('release', () => laboratoryApi.validate(order.id, body), {
      check: () =>
        deltaWarnings.length > 0 &&
        !body.deltaReviewedNote &&
        'Provide a delta review note confirming specimen identity before release.',
      ok: 'Results signed off (MLSCN) and released with verification QR',
      fail: 'Could not complete MLSCN release sign-off',
      buzz: 'success',
      refresh: onValidated,
    });
    if (isDone) onClose();
  };

  return (
    <Sheet visible onClose={onClose} title="MLSCN Result Release Sign-Off" locked={isLocked}>
      <Stack>
        <PatientCard order={order} />
        {deltaWarnings.length > 0 && (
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
        <Choices
          label="Release Governance Mode"
          options={LAB_RELEASE_MODES}
          value={fields.mode}
          onChange={(mode) => set('mode', mode)}
        />
        <Caption text={LAB_RELEASE_MODES.find(({ value }) => value === fields.mode)?.description} />
        <Input
          label="Validator Clinical Interpretation (optional)"
          placeholder="Concise pathologist / MLS comment for ordering clinician"
          multiline
          {...bind('interpretation')}
        />
        <Checkbox
          label="I verify specimen match, IQC/Westgard pass, and authorize MLSCN clinical release"
          checked={isChecked}
          onChange={setChecked}
        />
        <Button label="Authorize & Release Result" size="lg" disabled={!isChecked} loading={busy()} onPress={release} />
        <Button label="Cancel" variant="ghost" disabled={isLocked} onPress={onClose} />
      </Stack>
    </Sheet>
  );
}
