import { router } from 'expo-router';

import { CredentialRequiredCard } from '@/components/account/credentials/CredentialRequiredCard';
import { useCredentialGate } from '@/components/account/credentials/useCredentialGate';
import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { nurseApi } from '@/core/api/endpoints/nurses';
import { POLL_INTERVALS } from '@/core/api/settings';
import { listOf } from '@/core/base/readers';
import { usePoll } from '@/core/data/usePoll';
import { effectiveModes, useCareMode } from '@/core/session/careMode';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { RefusalBanner } from '@/ui/readNotices';
import { Screen } from '@/ui/screens/Screen';
import { Text } from '@/ui/Text';
import { Tiles } from '@/ui/Tiles';

import { ManualVitalsCard } from './ManualVitalsCard';
import { loadRoster, ROSTER_INTERVAL_MS } from './roster';

const countWalkIns = async () => listOf(await nurseApi.walkIns()).length;
const toWalkIns = () => router.navigate('/(tabs)/walkins');
const toWard = () => router.navigate('/(tabs)/ward');

/** Vitals are charted where the patient is listed: this leads there, and takes those of an admission by its ID. */
export function FacilityVitals() {
  const gate = useCredentialGate();
  const hasWard = useCareMode(({ capabilities }) => effectiveModes(capabilities).includes('inpatient'));
  const walkIns = usePoll(countWalkIns, { interval: POLL_INTERVALS.walkIns });
  const roster = usePoll(loadRoster, { interval: ROSTER_INTERVAL_MS, enabled: hasWard });
  const inpatients = hasWard ? (roster.data?.length ?? 0) : 0;

  return (
    <Screen
      title="Record vitals"
      subtitle="Works offline — syncs automatically"
      headerRight={<HeaderActions />}
      scroll
      gap="lg"
    >
      <CredentialRequiredCard state={gate} />
      <RefusalBanner error={walkIns.accessError} />
      <Tiles
        tiles={[
          { label: 'Walk-ins waiting', value: walkIns.data, onPress: toWalkIns },
          inpatients > 0 && { label: 'Inpatients', value: inpatients, onPress: toWard },
        ]}
      />
      {hasWard ? (
        <Columns>
          <Column>
            <WayTo
              title="Pick from the ward"
              text="Open a patient from your ward roster to chart vitals against their admission — no IDs to type."
              label="Go to Ward"
              onPress={toWard}
            />
          </Column>
          <Column>
            <ManualVitalsCard />
          </Column>
        </Columns>
      ) : (
        <WayTo
          title="Chart from Walk-ins"
          text="Open a patient from the Walk-ins list to record their triage vitals — no IDs to type."
          label="Go to Walk-ins"
          onPress={toWalkIns}
        />
      )}
      <Card sunken>
        <Caption text="Vitals are queued locally and sync automatically when you're back online." />
      </Card>
    </Screen>
  );
}

const WayTo = ({ title, text, ...button }: { title: string; text: string; label: string; onPress: () => void }) => (
  <Card title={title} gap="md">
    <Text muted>{text}</Text>
    <Button {...button} />
  </Card>
);
