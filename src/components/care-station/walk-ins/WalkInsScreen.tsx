import { router } from 'expo-router';
import { useState } from 'react';

import { CredentialRequiredCard } from '@/components/account/credentials/CredentialRequiredCard';
import { useCredentialGate } from '@/components/account/credentials/useCredentialGate';
import { WorkHeader } from '@/components/shell/header/WorkHeader';
import { POLL_INTERVALS } from '@/core/api/settings';
import { usePoll } from '@/core/data/usePoll';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { PairedList } from '@/ui/lists/PairedList';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { Text } from '@/ui/Text';

import { CloseWalkInSheet } from './CloseWalkInSheet';
import { RegisterWalkInSheet } from './RegisterWalkInSheet';
import { loadWalkIns, WAITING_FOR_VITALS, type WalkInSession } from './walkIn';
import { WalkInRow } from './WalkInRow';

/** Who has come in person and has not yet been sent to a doctor. */
export function WalkInsScreen() {
  const board = usePoll(loadWalkIns, { interval: POLL_INTERVALS.walkIns });
  const { data, refresh } = board;
  const [isRegistering, setRegistering] = useState(false);
  const [closing, setClosing] = useState<WalkInSession>();
  // The server may go on listing them for a while.
  const [closedIds, setClosedIds] = useState<string[]>([]);

  return (
    <>
      <PairedList
        data={data?.filter(({ id }) => !closedIds.includes(id)) ?? []}
        keyExtractor={({ id }, place) => id || String(place)}
        state={{
          of: board,
          skeletons: 4,
          whenRefused: 'banner',
          empty: {
            emoji: '🚶',
            title: 'No walk-ins waiting',
            description: 'New arrivals from front-desk intake will appear here.',
          },
        }}
        ListHeaderComponent={
          <BoardHeader walkIns={data} isStale={board.stale} onRegister={() => setRegistering(true)} />
        }
        renderItem={({ item }) => <WalkInRow walkIn={item} onClose={setClosing} />}
      />
      <RegisterWalkInSheet
        visible={isRegistering}
        onClose={() => setRegistering(false)}
        walkIns={board.stale ? undefined : data}
        refresh={refresh}
      />
      {closing && (
        <CloseWalkInSheet
          key={closing.id}
          walkIn={closing}
          refresh={refresh}
          onClosed={() => setClosedIds((ids) => [...ids, closing.id])}
          onDismiss={() => setClosing(undefined)}
        />
      )}
    </>
  );
}

interface BoardHeaderProps {
  walkIns?: WalkInSession[];
  isStale: boolean;
  onRegister: () => void;
}

function BoardHeader({ walkIns, isStale, onRegister }: BoardHeaderProps) {
  const gate = useCredentialGate();
  const isLaboratory = useAuthStore(({ user }) => user?.facilityType?.toLowerCase() === 'laboratory');
  const needingVitals = walkIns?.filter(({ status }) => status === WAITING_FOR_VITALS);
  return (
    <Stack bottom="md">
      <CredentialRequiredCard state={gate} />
      <WorkHeader
        context="Walk-in queue"
        live={!!walkIns?.length && !isStale}
        liveLabel={isLaboratory ? 'register walk-ins & verify patient ID' : 'record vitals, send to a doctor'}
        stats={{ Waiting: walkIns?.length, 'Needs vitals': needingVitals?.length }}
      />
      <Row equal={168}>
        <Button label="Register walk-in patient" onPress={onRegister} />
        <Button
          label="🖥️ Launch Care Station / Kiosk"
          variant="secondary"
          onPress={() => router.push('/care-station')}
        />
      </Row>
      <Row equal={280}>
        <WayOut
          title="Diagnostics worklist"
          caption="Doctor-requested tests: accept, bill, run, upload results"
          onPress={() => router.push('/diagnostics')}
        />
        <WayOut
          title="Connect via patient code"
          caption="Record vitals & rapid tests for a patient on the platform queue"
          onPress={() => router.push('/care-connect')}
        />
      </Row>
    </Stack>
  );
}

const WayOut = ({ title, caption, onPress }: { title: string; caption: string; onPress: () => void }) => (
  <Card onPress={onPress}>
    <Row>
      <Stack grow gap="none">
        <Text variant="label">{title}</Text>
        <Caption text={caption} />
      </Stack>
      <Text variant="heading" subtle aria-hidden>
        ›
      </Text>
    </Row>
  </Card>
);
