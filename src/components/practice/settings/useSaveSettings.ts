import { useState } from 'react';

import { practiceSettingsApi, type PracticeSettingsChange } from '@/core/api/endpoints/practiceSetup';
import { useAction, type ActionWords } from '@/ui/sending/useAction';

import type { PracticeSettings } from './SettingsPage';

/** Saves a part of the settings. What is wrong with it, or what the server refuses, is held as one line for the form. */
export function useSaveSettings({ practiceId, reading }: PracticeSettings, offline: string) {
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const save = (change: PracticeSettingsChange, words: ActionWords<unknown>) => {
    setError(undefined);
    const send = async () => {
      await practiceSettingsApi.updateSettings(practiceId, change);
      reading.update((held) => ({ ...held, ...change }));
    };
    void run('save', send, { ...words, offline, refresh: reading.refresh, say: setError });
  };
  return { save, isSaving: busy(), error, clearError: () => setError(undefined) };
}
