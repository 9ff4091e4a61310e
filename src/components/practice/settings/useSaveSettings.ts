import { useState } from 'react';

import { practiceSettingsApi, type PracticeSettingsChange } from '@/core/api/endpoints/practiceSetup';
import { useNetworkState } from '@/core/data/useNetworkState';
import { toast } from '@/ui/toast';
import { useAction, type ActionWords } from '@/ui/useAction';

/** Saves a part of the settings. What is wrong with it, or what the server refuses, is held as one line for the form. */
export function useSaveSettings(practiceId: string, offline: string) {
  const { online } = useNetworkState();
  const [error, setError] = useState<string>();
  const { run, busy } = useAction();
  const save = (change: PracticeSettingsChange, words: ActionWords<unknown>) => {
    if (!online) return toast.error(offline);
    setError(undefined);
    void run('save', () => practiceSettingsApi.updateSettings(practiceId, change), { ...words, say: setError });
  };
  return { save, isSaving: busy(), error, clearError: () => setError(undefined) };
}
