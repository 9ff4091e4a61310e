import { useState } from 'react';

import { practiceSettingsApi, type PracticeSettingsChange } from '@/core/api/endpoints/practiceSetup';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { useAction, type ActionWords } from '@/ui/useAction';

import type { PracticeSettings } from './SettingsPage';

/**
 * Saves a part of the settings: what `changeOf` makes of them as they are by then, since they may have been changed
 * elsewhere. What is wrong with it, or what the server refuses, is held as one line for the form.
 */
export function useSaveSettings({ practiceId, reading }: PracticeSettings, offline: string) {
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const save = (changeOf: (latest: Loose) => PracticeSettingsChange, words: ActionWords<unknown>) => {
    setError(undefined);
    const send = async () => {
      const latest = fieldsOf(await practiceSettingsApi.get(practiceId));
      const change = changeOf(latest);
      await practiceSettingsApi.updateSettings(practiceId, change);
      reading.update(() => ({ ...latest, ...change }));
    };
    void run('save', send, { ...words, offline, refresh: reading.refresh, say: setError });
  };
  return { save, isSaving: busy(), error, clearError: () => setError(undefined) };
}
