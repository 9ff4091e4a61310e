import type { ReactNode } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { practiceSettingsApi } from '@/core/api/endpoints/practiceSetup';
import { useLoad } from '@/core/data/useLoad';
import { Freshness } from '@/ui/Freshness';
import { RecordState } from '@/ui/RecordState';
import { Screen } from '@/ui/Screen';

interface SettingsPageProps<Settings> {
  title: string;
  subtitle: string;
  practiceId: string;
  read: (answer: unknown) => Settings;
  children: (settings: Settings) => ReactNode;
}

/** A form over a part of the practice's settings. They are read once: nothing overwrites what is being typed. */
export function SettingsPage<Settings>({ practiceId, read, children, ...header }: SettingsPageProps<Settings>) {
  const settings = useLoad(practiceId, () => practiceSettingsApi.get(practiceId).then(read), { on: 'open' });
  return (
    <Screen scroll gap="md" {...header} back="/(tabs)" headerRight={<HeaderActions />}>
      <Freshness of={settings} isShown={false} />
      <RecordState of={settings}>{children}</RecordState>
    </Screen>
  );
}
