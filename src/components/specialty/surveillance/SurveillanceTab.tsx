import { useState } from 'react';

import type { ReadResult } from '@/core/data/useReading';
import { formatDateTime } from '@/core/rules/time';
import { labelOf } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Remarks } from '@/ui/Remarks';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { Board, type BoardList } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { ClassificationSheet } from './ClassificationSheet';
import { byUrgency, loadCases, loadWorklist, statutoryClock, type SurveillanceEntry } from './surveillance';

export function SurveillanceTab() {
  const [segment, setSegment] = useState<'immediate' | 'all'>('immediate');
  const [opened, setOpened] = useState<string>();
  const worklist = useBoardPoll(loadWorklist, 20_000);
  const cases = useBoardPoll(loadCases, 60_000);
  // As often as the worklist is read: an answer without news draws nothing, yet a window may have passed.
  const now = useNow(20_000);
  const passed = countWhere(worklist.data, (entry) => statutoryClock(entry, now)?.overdue);
  const refresh = () => Promise.all([worklist.refresh(), cases.refresh()]);
  // As the later of the two answers has it, and read again on opening: a colleague may have confirmed it.
  const [latest, other] = isLater(worklist, cases) ? [worklist, cases] : [cases, worklist];
  const isOpened = ({ caseId }: SurveillanceEntry) => caseId !== undefined && caseId === opened;
  const classifying = latest.data?.find(isOpened) ?? other.data?.find(isOpened);
  const classify = (caseId: string) => {
    setOpened(caseId);
    void refresh();
  };
  const cardOf = (entry: SurveillanceEntry) => (
    <EntryCard key={entry.id} entry={entry} now={now} onClassify={classify} />
  );

  const immediate: BoardList = {
    of: worklist,
    lead: (
      <Card elevation="none">
        <Caption text="Immediately-notifiable conditions carry a 24-hour DSNO window and a 48-hour flag from facility detection. Notification is policy-mandatory under the FMoH IDSR guidelines, state law and professional duty." />
      </Card>
    ),
    cards: byUrgency(worklist.data ?? [], now).map(cardOf),
    empty: {
      emoji: '📡',
      title: 'Nothing immediately notifiable',
      description:
        'Tier-1 cases and maternal / perinatal death notifications appear here as soon as they are detected.',
    },
  };
  const all: BoardList = {
    of: cases,
    cards: cases.data?.map(cardOf),
    empty: {
      emoji: '📋',
      title: 'No notifiable cases recorded',
      description: 'Cases detected or entered for this facility appear here.',
    },
  };

  return (
    <>
      <Board
        context="Surveillance"
        liveLabel="IDSR worklist"
        main={worklist}
        stats={{
          'Awaiting DSNO': countWhere(worklist.data, (entry) => statutoryClock(entry, now)?.outstanding),
          'Window passed': passed,
        }}
        metrics={[
          { label: 'Immediate', value: worklist.data?.length, alarm: 'warning' },
          { label: 'Window passed', value: passed, alarm: 'danger' },
          { label: 'All cases', value: cases.data?.length, alarm: 'primary' },
        ]}
        tabs={{
          options: [
            { value: 'immediate', label: 'Immediate', badge: worklist.data?.length },
            { value: 'all', label: 'All cases' },
          ],
          value: segment,
          onChange: setSegment,
        }}
        list={segment === 'immediate' ? immediate : all}
        scoped="Surveillance cases are"
        handoff={{
          description:
            'DSNO approval and submission to SORMAS are statutory sign-offs and stay on the web dashboard, along with opening a new case, the 001A / 001B case forms, and the weekly and monthly aggregate returns including zero reporting.',
        }}
      />
      {classifying?.caseId && (
        <ClassificationSheet
          caseId={classifying.caseId}
          entry={classifying}
          refresh={refresh}
          onClose={() => setOpened(undefined)}
        />
      )}
    </>
  );
}

const TONES = { confirmed: 'danger', probable: 'warning', discarded: 'neutral' } as const;

interface EntryCardProps {
  entry: SurveillanceEntry;
  now: number;
  onClassify: (caseId: string) => void;
}

function EntryCard({ entry, now, onClassify }: EntryCardProps) {
  const { caseId, status, approval, detectedAt } = entry;
  const clock = statutoryClock(entry, now);
  return (
    <BoardCard
      title={entry.title}
      subtitle={entry.subtitle}
      badge={!!status && <StatusBadge status={status} tone={labelOf(TONES, status, 'info' as const)} />}
    >
      <Remarks
        of={[
          clock && { text: clock.label, tone: clock.tone === 'info' ? 'neutral' : clock.tone, strong: clock.overdue },
          approval && `DSNO ${approval}`,
          detectedAt && `Detected ${formatDateTime(detectedAt)}`,
        ]}
      />
      {caseId ? (
        <Button label="Change classification" variant="outline" size="sm" onPress={() => onClassify(caseId)} />
      ) : (
        <Caption text="Routed in from maternal / perinatal death notification — managed in the MPDSR record." />
      )}
    </BoardCard>
  );
}

const isLater = (one: ReadResult<unknown>, other: ReadResult<unknown>) => (one.updatedAt ?? 0) > (other.updatedAt ?? 0);
