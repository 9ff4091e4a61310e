import { useState } from 'react';

import { timeAgo } from '@/core/rules/time';
import { dots, labelOf, titleCase } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Marks } from '@/ui/Marks';
import { type Remark, Remarks } from '@/ui/Remarks';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { Board, type BoardList } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { loadTheatreBoard, loadTheatreCases, roomOf, type TheatreCase } from './theatre';

export function TheatreTab() {
  const [segment, setSegment] = useState<'today' | 'all'>('today');
  const board = useBoardPoll(loadTheatreBoard, 30_000);
  const cases = useBoardPoll(loadTheatreCases, 30_000, { enabled: segment === 'all' });
  const open = board.data?.cases;
  const cardOf = (booking: TheatreCase) => (
    <CaseCard key={booking.id} booking={booking} room={roomOf(booking, board.data?.rooms)} />
  );

  const today: BoardList = {
    of: board,
    cards: open?.map(cardOf),
    empty: {
      emoji: '🩺',
      title: 'No open cases',
      description: 'Booked and in-progress theatre cases for this facility appear here.',
    },
  };
  const all: BoardList = {
    of: cases,
    cards: cases.data?.map(cardOf),
    empty: {
      emoji: '📋',
      title: 'No theatre cases',
      description: 'Every case booked at this facility, including completed and cancelled ones, appears here.',
    },
  };

  return (
    <Board
      context="Theatre"
      liveLabel={dots('board', board.data?.date)}
      main={board}
      isSummary
      stats={{ 'Open cases': open?.length, Theatres: board.data?.rooms.length }}
      metrics={[
        { label: 'Open cases', value: open?.length, alarm: 'primary' },
        {
          label: 'Awaiting sign-in',
          value: countWhere(open, ({ checklist }) => checklist?.signIn === false),
          alarm: 'warning',
        },
      ]}
      tabs={{
        options: [
          { value: 'today', label: 'Today', badge: open?.length },
          { value: 'all', label: 'All cases' },
        ],
        value: segment,
        onChange: setSegment,
      }}
      list={segment === 'today' ? today : all}
      skeletons={3}
      keepsCards
      scoped="The theatre board is"
      handoff={{
        path: '/theatre',
        description:
          'Signing the WHO Surgical Safety Checklist (sign-in, time-out, sign-out), swab and instrument counts, the pre-op assessment and the operation note stay on the web console — they are signed statutory records that need the full three-phase flow with the team present.',
      }}
    />
  );
}

const TONES = { completed: 'success', in_theatre: 'urgent', in_progress: 'urgent', cancelled: 'neutral' } as const;

const PHASES = [
  ['signIn', 'Sign-in'],
  ['timeOut', 'Time-out'],
  ['signOut', 'Sign-out'],
] as const;

const RESTRICTED = 'Capability-restricted booking — admitted under the emergency clause.';

function CaseCard({ booking, room }: { booking: TheatreCase; room?: string }) {
  const { status, bookedAt, checklist, countsStatus, hasPreop } = booking;
  const now = useNow(60_000);
  return (
    <BoardCard
      title={booking.procedure}
      subtitle={dots(booking.patient, room, !!bookedAt && `booked ${timeAgo(bookedAt, now)}`)}
      badge={<StatusBadge label={titleCase(status)} tone={labelOf(TONES, status.toLowerCase(), 'info' as const)} />}
    >
      <Remarks of={[priorityOf(booking)]} />
      {checklist && (
        <>
          <Caption text="Surgical safety checklist" />
          <Marks
            marks={PHASES.map(([phase, label]) =>
              checklist[phase] ? [`✓ ${label}`, 'success'] : [`○ ${label}`, 'neutral'],
            )}
          />
        </>
      )}
      <Remarks
        of={[
          countsStatus && countsOf(countsStatus),
          hasPreop && 'Pre-op recorded',
          hasPreop === false && { text: 'No pre-op assessment', tone: 'warning' },
        ]}
      />
      <Caption tone="warning" text={booking.isRestricted && RESTRICTED} />
    </BoardCard>
  );
}

/** Something may have been left in the patient. */
const countsOf = (status: string): Remark => {
  const text = `Counts: ${titleCase(status)}`;
  return /discrepan|incorrect|missing/i.test(status) ? { text, tone: 'danger' } : text;
};

/** Also "semi-urgent", but not "non-urgent". */
const URGENT = /(?<!no[nt].?)urgent|expedited/i;

/** Said only of a case that can't wait. */
function priorityOf({ priority }: TheatreCase): Remark {
  const tone = /emergency|immediate/i.test(priority) ? 'danger' : URGENT.test(priority) && 'warning';
  return tone && { text: titleCase(priority), tone, strong: true };
}
