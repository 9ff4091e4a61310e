import { useState } from 'react';

import { formatDateTime, timeAgo } from '@/core/rules/time';
import { labelOf, plural, titleCase } from '@/core/rules/words';
import { type Remark, Remarks } from '@/ui/Remarks';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { Board, type BoardList } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { type Incident, loadIncidents, loadReviewCases, type ReviewCase } from './incidents';

export function IncidentsTab() {
  const [tab, setTab] = useState<'incidents' | 'mm'>('incidents');
  const incidents = useBoardPoll(loadIncidents, 60_000);
  const reviews = useBoardPoll(loadReviewCases, 90_000);
  const open = countWhere(incidents.data, ({ isOpen }) => isOpen);
  const inReview = countWhere(reviews.data, ({ isOpen }) => isOpen);
  const ofClass = (wanted: string) => countWhere(incidents.data, ({ incidentClass }) => incidentClass === wanted);

  const register: BoardList = {
    of: incidents,
    cards: incidents.data?.map((incident) => <IncidentCard key={incident.id} incident={incident} />),
    empty: {
      emoji: '📝',
      title: 'Nothing on the register',
      description: 'Incidents and near misses filed by staff at this facility appear here.',
    },
  };
  const cases: BoardList = {
    of: reviews,
    cards: reviews.data?.map((review) => <ReviewCard key={review.id} review={review} />),
    empty: {
      emoji: '🗂',
      title: 'No cases in review',
      description:
        'Maternal and perinatal deaths, never events, surgical count discrepancies and transfusion reactions are proposed here automatically.',
    },
  };

  return (
    <Board
      context="Clinical governance"
      liveLabel="safety register"
      main={incidents}
      stats={{ 'Open incidents': open, 'Cases in review': inReview }}
      metrics={[
        { label: 'Harmful', value: ofClass('harmful'), alarm: 'danger' },
        { label: 'Near miss', value: ofClass('near_miss'), alarm: 'accent' },
        { label: 'Open', value: open, alarm: 'warning' },
      ]}
      tabs={{
        options: [
          { value: 'incidents', label: 'Incidents', badge: open },
          { value: 'mm', label: 'M&M', badge: inReview },
        ],
        value: tab,
        onChange: setTab,
      }}
      list={tab === 'incidents' ? register : cases}
      scoped="The safety register is"
      handoff={{
        description:
          'Reviewing and closing an incident — the root-cause narrative and the owned, dated action plan — and the whole M&M cycle (scheduling, recording preventability and contributing factors, adding and closing actions, linking to the incident register) are handled on the web dashboard, along with incident analytics and the WHO MIM PS de-identified export.',
      }}
    />
  );
}

const INCIDENT_TONES = { closed: 'success', reported: 'warning' } as const;
const REVIEW_TONES = { closed: 'success', reviewed: 'info' } as const;

const HARM: Record<string, Remark> = {
  none: 'No harm',
  moderate: { text: 'Moderate harm', tone: 'warning' },
  severe: { text: 'Severe harm', tone: 'danger' },
  death: { text: 'Death', tone: 'danger' },
};

function IncidentCard({ incident }: { incident: Incident }) {
  const { status, incidentClass, harmGrade, occurredAt, createdAt } = incident;
  const now = useNow(60_000);
  const isNearMiss = incidentClass === 'near_miss';
  return (
    <BoardCard
      over={<Remarks of={[isNearMiss && { text: 'NEAR MISS', tone: 'accent', strong: true }]} />}
      title={incident.title}
      subtitle={incident.number}
      badge={<StatusBadge status={status} tone={labelOf(INCIDENT_TONES, status, 'info' as const)} />}
    >
      <Remarks
        of={[
          harmGrade && labelOf(HARM, harmGrade, `${titleCase(harmGrade)} harm`),
          !isNearMiss && titleCase(incidentClass),
          incident.location,
          occurredAt ? `Occurred ${formatDateTime(occurredAt)}` : createdAt && `Filed ${timeAgo(createdAt, now)}`,
        ]}
      />
    </BoardCard>
  );
}

function ReviewCard({ review }: { review: ReviewCase }) {
  const { status, reference, openActions, presentedAt, createdAt } = review;
  const now = useNow(60_000);
  return (
    <BoardCard
      title={review.title}
      subtitle={reference && `Case ${reference}`}
      badge={<StatusBadge status={status} tone={labelOf(REVIEW_TONES, status, 'warning' as const)} />}
    >
      <Remarks
        of={[
          openActions && { text: `${plural(openActions, 'action')} open`, tone: 'warning' },
          review.preventability,
          review.isLinked && 'Linked to the incident register',
          presentedAt
            ? `Presented ${formatDateTime(presentedAt)}`
            : createdAt && `Identified ${timeAgo(createdAt, now)}`,
        ]}
      />
    </BoardCard>
  );
}
