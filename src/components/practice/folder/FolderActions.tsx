import { useState } from 'react';

import { NetworkReferralSheet } from '@/components/consult/referrals/NetworkReferralSheet';
import { lagosDay } from '@/core/rules/days';
import { haptic } from '@/ui/haptic';
import { SmallButtons } from '@/ui/lists/SmallButtons';
import { FormSheet } from '@/ui/sheets/FormSheet';

import type { FolderScope, PracticeFolder } from './folder';
import { LAB_ORDER, NOTE, PRESCRIPTION, VITALS, type FolderForm } from './folderForms';
import { OFFLINE } from './offline';

const ACTIONS = [
  ['note', '+ Note'],
  ['vitals', '+ Vitals'],
  ['rx', '+ Prescribe'],
  ['lab', '+ Lab Order'],
  ['referral', '+ Refer to Network'],
] as const;

type Action = (typeof ACTIONS)[number][0];

interface FolderActionsProps {
  scope: FolderScope;
  patient: PracticeFolder['patient'];
  refresh: () => unknown;
}

/** The folder's buttons and their sheets. What is typed into one waits there until it has been sent. */
export function FolderActions({ scope, patient, refresh }: FolderActionsProps) {
  const [open, setOpen] = useState<Action>();
  const sheetOf = (action: Action) => ({ visible: open === action, onClose: () => setOpen(undefined) });
  return (
    <>
      <SmallButtons
        variant="outline"
        buttons={ACTIONS.map(([action, label]) => ({
          label,
          onPress: () => {
            haptic.select();
            setOpen(action);
          },
        }))}
      />
      <FolderSheet form={NOTE} scope={scope} refresh={refresh} {...sheetOf('note')} />
      <FolderSheet form={VITALS} scope={scope} refresh={refresh} {...sheetOf('vitals')} />
      <FolderSheet form={PRESCRIPTION} scope={scope} refresh={refresh} {...sheetOf('rx')} />
      <FolderSheet form={LAB_ORDER} scope={scope} refresh={refresh} {...sheetOf('lab')} />
      <NetworkReferralSheet
        {...sheetOf('referral')}
        facilityId={scope.practiceId}
        patientId={scope.patientId}
        patientName={patient.name}
        patientPhone={patient.phone}
        onCreated={() => void refresh()}
      />
    </>
  );
}

interface FolderSheetProps<Name extends string> extends Omit<FolderActionsProps, 'patient'> {
  form: FolderForm<Name>;
  visible: boolean;
  onClose: () => void;
}

function FolderSheet<Name extends string>({ form, scope, ...sheet }: FolderSheetProps<Name>) {
  const { isMeasured, send, ...fields } = form;
  const subject = `${form.title} ${scope.patientId}`;
  // Another day's instructions must not go out with today's medicine.
  const [day] = useState(() => lagosDay());
  return (
    <FormSheet
      {...fields}
      {...sheet}
      draft={isMeasured ? subject : `${subject} ${day}`}
      readings={isMeasured ? subject : undefined}
      buzz="success"
      check={form.check}
      offline={OFFLINE}
      send={(values) => send(scope, values)}
    />
  );
}
