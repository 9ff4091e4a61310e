import { router } from 'expo-router';

import { HeaderActions } from '@/components/shell/header/HeaderActions';
import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { nurseApi } from '@/core/api/endpoints/nurses';
import { POLL_INTERVALS } from '@/core/api/settings';
import { useSlaBoard, type SlaQueueEntry } from '@/core/data/slaBoard';
import { usePoll } from '@/core/data/usePoll';
import { lengthOf } from '@/core/rules/answers';
import { labelOf, titleCase } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { ListScreen } from '@/ui/lists/ListScreen';
import { ProgressBar } from '@/ui/ProgressBar';
import { RefusalBanner } from '@/ui/readNotices';
import { Row } from '@/ui/Row';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Tiles } from '@/ui/Tiles';
import { TriageBadge } from '@/ui/TriageBadge';

/** Who waits for a doctor, and how that stands against the target: the worst first. */
export function BoardScreen() {
  const facilityId = useFacilityId();
  const board = useSlaBoard(undefined);
  const atSite = { enabled: !!facilityId, pollKey: facilityId };
  const walkIns = usePoll(() => nurseApi.walkIns().then(lengthOf), { interval: POLL_INTERVALS.walkIns, ...atSite });
  const inpatients = usePoll(() => inpatientApi.myPatients().then(lengthOf), { interval: 120_000, ...atSite });
  const queue = board.data?.queue;
  const count = (state: string) => queue?.filter((entry) => entry.state === state).length;

  return (
    <ListScreen
      title="SLA board"
      subtitle={board.stale ? 'Queue health' : 'Live queue health'}
      headerRight={<HeaderActions />}
      ListHeaderComponent={
        <Stack bottom="md">
          <Tiles
            tiles={[
              {
                label: 'Walk-ins waiting',
                value: walkIns.data,
                tone: 'accent',
                onPress: () => router.push('/(tabs)/walkins'),
              },
              !!inpatients.data && {
                label: 'Inpatients',
                value: inpatients.data,
                tone: 'secondary',
                onPress: () => router.push('/(tabs)/ward'),
              },
            ]}
          />
          <Tiles
            tiles={[
              { label: 'Waiting', value: queue?.length },
              { label: 'At risk', value: count('at_risk'), tone: 'warning' },
              { label: 'Breached', value: count('breached'), tone: 'danger' },
            ]}
          />
          <RefusalBanner error={walkIns.accessError} />
        </Stack>
      }
      data={queue ?? []}
      state={{
        of: board,
        whenRefused: queue?.length ? 'banner' : 'replace',
        empty: { emoji: '✅', title: 'Queue is healthy', description: 'No patients are waiting right now.' },
      }}
      renderItem={({ item }) => <SlaEntryCard entry={item} isOld={board.stale} />}
    />
  );
}

const STATE_TONES = { breached: 'danger', at_risk: 'warning' } as const;

/** A wait that was read long ago is in time no more: only a breach stays one. */
function SlaEntryCard({ entry, isOld }: { entry: SlaQueueEntry; isOld: boolean }) {
  const { patientName, triageBand, status, state, elapsedMinutes, targetMinutes } = entry;
  const tone = labelOf(STATE_TONES, state, isOld ? 'neutral' : 'success');
  return (
    <Card gap="sm">
      <CardHead title={patientName}>
        {!!triageBand && <TriageBadge band={triageBand} filled={state === 'breached'} />}
      </CardHead>
      {!!status && <StatusBadge status={status} />}
      <ProgressBar label={titleCase(state)} progress={targetMinutes && elapsedMinutes / targetMinutes} tone={tone} />
      <Row between>
        <Caption text={`Waited ${Math.round(elapsedMinutes)}m`} tone={tone} />
        <Caption text={`Target ${targetMinutes}m`} />
      </Row>
    </Card>
  );
}
