import type { ReactNode } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { practiceSettingsApi } from '@/core/api/endpoints/practiceSetup';
import { fieldsOf, type Loose } from '@/core/base/readers';
import { useLoad, type LoadResult } from '@/core/data/useLoad';
import { Freshness } from '@/ui/Freshness';
import { RecordState } from '@/ui/lists/RecordState';
import { Screen } from '@/ui/screens/Screen';

export interface PracticeSettings {
  practiceId: string;
  /** As they came: each form reads its own part. */
  stored: Loose;
  reading: LoadResult<Loose>;
}

interface SettingsPageProps {
  title: string;
  subtitle: string;
  practiceId: string;
  children: (settings: PracticeSettings) => ReactNode;
}

/** A form over a part of the practice's settings. It holds what is typed, apart from them. */
export function SettingsPage({ practiceId, children, ...header }: SettingsPageProps) {
  const reading = useLoad(practiceId, () => practiceSettingsApi.get(practiceId).then(fieldsOf));
  return (
    <Screen scroll gap="md" {...header} back="/(tabs)" headerRight={<HeaderActions />}>
      <Freshness of={reading} isShown={false} />
      <RecordState of={reading}>{(stored) => children({ practiceId, stored, reading })}</RecordState>
    </Screen>
  );
}
