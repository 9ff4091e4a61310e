import { useState } from 'react';

import { useAction, type ActionWords } from '@/ui/sending/useAction';

/** A setting that is saved as it is pressed: it shows the new value at once, and the stored one again if that fails. */
export function useInstantSetting<Value>(stored: Value) {
  const [wanted, setWanted] = useState(stored);
  const { run, busy } = useAction();
  const save = (value: Value, send: () => Promise<unknown>, words: ActionWords<unknown>) =>
    run(
      'save',
      () => {
        setWanted(() => value);
        return send();
      },
      words,
    );
  return { shown: busy() ? wanted : stored, isSaving: busy(), save };
}
