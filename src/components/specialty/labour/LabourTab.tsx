import { useState } from 'react';

import { statusIn } from '@/core/rules/statusIn';
import { timeAgo, waitedSince } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Notice } from '@/ui/Notice';
import { Remarks } from '@/ui/Remarks';
import { Row } from '@/ui/Row';
import { useKept } from '@/ui/sending/useKept';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { Board } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { EscalationSheet } from './EscalationSheet';
import { type LabourEpisode, loadLabours } from './labour';
import { ObservationSheet } from './ObservationSheet';

const NO_ALARMS: string[] = [];

export function LabourTab() {
  const facilityId = useFacilityId();
  const labours = useBoardPoll(loadLabours, 15_000);
  const [observing, setObserving] = useState<LabourEpisode>();
  const [escalating, setEscalating] = useState<LabourEpisode>();
  // They outlive the screen: each stays until it is acknowledged.
  const [alarms, setAlarms] = useKept(`labour alarms ${facilityId}`, NO_ALARMS);
  const secondStage = countWhere(labours.data, statusIn('second_stage'));
  return (
    <>
      <Board
        context="Labour"
        liveLabel="live board"
        main={labours}
        stats={{ 'In labour': labours.data?.length, 'Second stage': secondStage }}
        metrics={[
          { label: 'Active labours', value: labours.data?.length, alarm: 'warning' },
          { label: 'Second stage', value: secondStage, alarm: 'danger' },
        ]}
        list={{
          of: labours,
          cards: labours.data?.map((episode, place) => (
            <EpisodeCard
              key={episode.id || place}
              episode={episode}
              onObserve={setObserving}
              onEscalate={setEscalating}
            />
          )),
          // A toast is gone in seconds.
          lead: alarms.length > 0 && <Alarms alarms={alarms} onChange={setAlarms} />,
          empty: {
            emoji: '⏱',
            title: 'No one in labour',
            description: 'Women admitted in labour at this facility appear here as soon as the episode is opened.',
          },
        }}
        skeletons={3}
        keepsCards
        scoped="The labour board is"
        handoff={{
          path: '/maternity',
          description:
            'The full partograph — amniotic fluid, moulding, caput, descent, FHR decelerations, medication and the assessment/plan column — plus delivery records and the PPH bundle stay on the web console.',
        }}
      />
      {observing && (
        <ObservationSheet
          episode={observing}
          refresh={labours.refresh}
          onAlarm={(alarm) => setAlarms((now) => [...now, alarm])}
          onClose={() => setObserving(undefined)}
        />
      )}
      {escalating && (
        <EscalationSheet episode={escalating} refresh={labours.refresh} onClose={() => setEscalating(undefined)} />
      )}
    </>
  );
}

const Alarms = ({ alarms, onChange }: { alarms: string[]; onChange: (alarms: string[]) => void }) => (
  <Stack>
    {alarms.map((alarm, place) => (
      <Notice
        key={place}
        tone="danger"
        text={alarm}
        button={{ label: 'Acknowledge', onPress: () => onChange(alarms.filter((_, other) => other !== place)) }}
      />
    ))}
  </Stack>
);

const STAGE_TONES = { second_stage: 'urgent', third_stage: 'urgent', active_first_stage: 'warning' } as const;

interface EpisodeCardProps {
  episode: LabourEpisode;
  onObserve: (episode: LabourEpisode) => void;
  onEscalate: (episode: LabourEpisode) => void;
}

function EpisodeCard({ episode, onObserve, onEscalate }: EpisodeCardProps) {
  const { status, onsetAt, stageSince, parity, hasChart } = episode;
  const now = useNow(60_000);
  const tone = status ? labelOf(STAGE_TONES, status.toLowerCase(), 'info' as const) : 'neutral';
  return (
    <BoardCard
      title={episode.name}
      subtitle={dots(
        onsetAt ? `In labour ${waitedSince(onsetAt, now)}` : 'Onset not recorded',
        parity !== undefined && `Para ${parity}`,
        episode.isMultiple && 'Multiple',
      )}
      badge={<StatusBadge label={titleCase(status ?? 'labour')} tone={tone} />}
    >
      <Remarks
        of={[
          stageSince && `This stage since ${timeAgo(stageSince, now)}`,
          episode.chartKind,
          episode.isEscalated && { text: 'Doctor escalated', tone: 'warning', strong: true },
        ]}
      />
      <Row equal={240}>
        {hasChart && (
          <Button label="Record observation" variant="outline" size="sm" onPress={() => onObserve(episode)} />
        )}
        <Button
          label="Escalate to Quenmara 24/7 Doctor"
          variant="secondary"
          size="sm"
          onPress={() => onEscalate(episode)}
        />
      </Row>
      <Caption text={!hasChart && 'WHO LCG chart opens at active first stage (5 cm).'} />
    </BoardCard>
  );
}
