import { useState } from 'react';

import { practiceApi } from '@/core/api/endpoints/practice';
import { text } from '@/core/base/readers';
import { useNetworkState } from '@/core/data/useNetworkState';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { haptic } from '@/ui/haptic';
import { goBackOr } from '@/ui/screens/goBackOr';
import { useAction } from '@/ui/sending/useAction';
import { ConfirmSheet } from '@/ui/sheets/ConfirmSheet';

import type { FolderScope } from './folder';
import { OFFLINE } from './offline';
import { forgetFolder } from './useFolder';

interface RemoveFromPanelProps {
  scope: FolderScope;
  name: string;
  refresh: () => unknown;
}

export function RemoveFromPanel({ scope, name, refresh }: RemoveFromPanelProps) {
  const { practiceId, patientId } = scope;
  const { online } = useNetworkState();
  const [isAsking, setAsking] = useState(false);
  const { run, busy } = useAction();
  const archive = async () => {
    const answer = await practiceApi.archivePatient(practiceId, patientId);
    forgetFolder(scope);
    return answer;
  };
  const remove = () =>
    run('archive', archive, {
      offline: OFFLINE,
      ok: ({ message }) => text(message) ?? 'Removed from your panel',
      fail: 'Could not remove this patient',
      buzz: 'success',
      then: () => setAsking(false),
      leave: () => goBackOr('/practice/panel'),
      // They may be off the panel all the same, and a folder that is left needs no reading.
      otherwise: refresh,
    });
  return (
    <>
      <Button
        label="Remove from my panel"
        variant="ghost"
        onPress={() => {
          haptic.select();
          setAsking(true);
        }}
      />
      <ConfirmSheet
        visible={isAsking}
        title="Remove from your panel?"
        text={`${name} will come off your panel and you will no longer be able to open their record.`}
        verb="Remove patient"
        cancel="Keep on my panel"
        danger
        busy={busy()}
        onConfirm={remove}
        onClose={() => setAsking(false)}
      >
        <Caption text="Everything you recorded stays in the patient’s own Quenmara record, so their care can continue elsewhere." />
        <Caption text={!online && 'You are offline — this needs a connection.'} tone="warning" />
      </ConfirmSheet>
    </>
  );
}
