import { useState } from 'react';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { careHomeApi } from '@/core/api/endpoints/careHomes';
import { usePoll } from '@/core/data/usePoll';
import { useFacilityId } from '@/core/session/useFacilityId';
import { AccessErrorState } from '@/ui/AccessErrorState';
import { Avatar } from '@/ui/Avatar';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { ListRow } from '@/ui/lists/ListRow';
import { Screen } from '@/ui/screens/Screen';
import { Subject } from '@/ui/Subject';
import { Text } from '@/ui/Text';

import { loadRoster, ROSTER_INTERVAL_MS, type RosterRow } from './roster';
import { VitalsSheet } from './VitalsSheet';

export function CareHomeVitals() {
  const facilityId = useFacilityId();
  const roster = usePoll(loadRoster, { interval: ROSTER_INTERVAL_MS, enabled: !!facilityId, pollKey: facilityId });
  // The last resident stays chosen behind a closed sheet, which keeps what was typed for them.
  const [chosen, setChosen] = useState<{ resident: RosterRow; isOpen: boolean }>();
  const residents = roster.data ?? [];
  const refresh = () => void (facilityId && roster.refresh());

  return (
    <Screen
      title="Record vitals"
      subtitle="Choose a resident"
      headerRight={<HeaderActions />}
      refreshing={roster.isRefreshing}
      onRefresh={refresh}
      scroll
      gap="md"
    >
      <AccessErrorState error={roster.accessError} inline onRetry={refresh} />
      {!residents.length && <NoResidents isLoading={roster.loading} hasFailed={!!roster.error} />}
      {residents.map((resident, place) => (
        <ResidentCard key={place} resident={resident} onRecord={() => setChosen({ resident, isOpen: true })} />
      ))}
      {chosen && (
        <ResidentVitals
          key={chosen.resident.residentId}
          {...chosen}
          onClose={() => setChosen({ ...chosen, isOpen: false })}
        />
      )}
    </Screen>
  );
}

const NoResidents = ({ isLoading, hasFailed }: { isLoading: boolean; hasFailed: boolean }) =>
  isLoading ? (
    <Caption text="Loading residents…" />
  ) : (
    <Card>
      <Text muted>{hasFailed ? 'Residents could not be loaded. Pull to retry.' : 'No active residents.'}</Text>
    </Card>
  );

const ResidentCard = ({ resident, onRecord }: { resident: RosterRow; onRecord: () => void }) => (
  <Card rows accessibilityRole="group" accessibilityLabel={resident.name}>
    <ListRow
      title={resident.name}
      subtitle={resident.room && `Room ${resident.room}`}
      left={<Avatar name={resident.name} />}
      right={<Button label="Record" size="sm" fullWidth={false} disabled={!resident.residentId} onPress={onRecord} />}
    />
  </Card>
);

function ResidentVitals({ resident, isOpen, onClose }: { resident: RosterRow; isOpen: boolean; onClose: () => void }) {
  const facilityId = useFacilityId();
  return (
    // Whoever was called away in between must see whose sheet lies open.
    <Subject name={resident.name} inSheets>
      <VitalsSheet
        variant="carehome"
        visible={isOpen}
        onClose={onClose}
        subject={`resident ${resident.residentId}`}
        send={(vitals) => careHomeApi.recordVitals(facilityId, resident.residentId, vitals)}
        ok={`Vitals saved for ${resident.name}`}
        fail="Vitals were NOT saved. Check your connection and try again."
      />
    </Subject>
  );
}
