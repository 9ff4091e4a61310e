import { useState } from 'react';

import { Button, type ButtonProps } from '@/ui/Button';
import { ConfirmSheet } from '@/ui/ConfirmSheet';

import { unsavedOf } from '../intake/saveHistory';
import { clearStationForNextPatient } from './clearStation';
import { useStation } from './station';

interface ClearStationButtonProps extends Pick<ButtonProps, 'label' | 'variant'> {
  endTerminal?: boolean;
}

/** Whoever presses it may not know what staff have typed behind the kiosk: it asks before that is lost. */
export function ClearStationButton({ endTerminal, ...button }: ClearStationButtonProps) {
  const station = useStation();
  const [unsaved, setUnsaved] = useState<string[]>([]);
  const clear = () => clearStationForNextPatient(station, { endTerminal });
  const press = () => {
    const found = unsavedOf(station.get());
    if (found.length) setUnsaved(found);
    else clear();
  };
  return (
    <>
      <Button {...button} size="sm" onPress={press} />
      <ConfirmSheet
        visible={unsaved.length > 0}
        title="Clear without saving?"
        text={`Staff have yet to save ${unsaved.join(' and ')}. Clearing the station deletes it.`}
        verb="Clear anyway"
        danger
        onConfirm={clear}
        onClose={() => setUnsaved([])}
      />
    </>
  );
}
