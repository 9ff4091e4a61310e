import { useState } from 'react';

import { statusIn } from '@/core/rules/statusIn';
import { formatTime, timeAgo } from '@/core/rules/time';
import { dots, labelOf, plural, titleCase } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Marks } from '@/ui/Marks';
import { Remarks } from '@/ui/Remarks';
import { StatusBadge } from '@/ui/StatusBadge';
import { useNow } from '@/ui/useNow';

import { Board, type BoardList } from '../board/Board';
import { BoardCard } from '../board/BoardCard';
import { countWhere } from '../board/countWhere';
import { useBoardPoll } from '../board/useBoardPoll';
import { ComplicationSheet } from './ComplicationSheet';
import { type AtRiskPatient, type Chair, type DialysisSession, loadAtRisk, loadChairs, loadSessions } from './dialysis';

export function DialysisTab() {
  const [tab, setTab] = useState<'today' | 'at-risk'>('today');
  const [recording, setRecording] = useState<DialysisSession>();
  const unit = useBoardPoll(loadChairs, 30_000);
  const sessions = useBoardPoll(loadSessions, 20_000);
  const atRisk = useBoardPoll(loadAtRisk, 120_000, { enabled: tab === 'at-risk' });
  const inChair = countWhere(sessions.data, statusIn('in_progress'));
  const scheduled = countWhere(sessions.data, statusIn('scheduled'));
  const flagged = atRisk.data?.length ?? unit.data?.atRiskCount;

  const today: BoardList = {
    of: sessions,
    cards: sessions.data?.map((session, place) => (
      <SessionCard key={session.id || place} session={session} chairs={unit.data?.chairs} onRecord={setRecording} />
    )),
    empty: {
      emoji: '💧',
      title: 'No sessions on the board',
      description: 'Scheduled and running sessions for this unit appear here.',
    },
  };
  const risks: BoardList = {
    of: atRisk,
    cards: atRisk.data?.map((patient) => <AtRiskCard key={patient.id} patient={patient} />),
    empty: {
      emoji: '✅',
      title: 'No dropout-risk flags',
      description:
        'Patients flagged by the dropout sweep — missed sessions, exhausted package balance, adequacy alerts — appear here.',
    },
  };
  const list = tab === 'today' ? today : risks;
  // A refused unit is refused on both tabs, and only its own read can lift that.
  const refused = unit.accessError && {
    ...list.of,
    accessError: list.of.accessError ?? unit.accessError,
    refresh: async () => void (await Promise.all([list.of.refresh(), unit.refresh()])),
  };

  return (
    <>
      <Board
        context="Dialysis"
        liveLabel="chair board"
        main={sessions}
        stats={{ 'In chair': inChair, Scheduled: scheduled }}
        metrics={[
          { label: 'In chair', value: inChair, alarm: 'primary' },
          { label: 'Scheduled', value: scheduled, tone: 'neutral' },
          { label: 'At risk', value: flagged, alarm: 'warning' },
        ]}
        tabs={{
          options: [
            { value: 'today', label: 'Today', badge: (inChair ?? 0) + (scheduled ?? 0) },
            { value: 'at-risk', label: 'At risk', badge: flagged },
          ],
          value: tab,
          onChange: setTab,
        }}
        list={{ ...list, of: refused ?? list.of }}
        scoped="The dialysis board is"
        handoff={{
          description:
            "Starting and completing a session — the HD prescription, dialyser reuse register, machine disinfection log, post-dialysis assessment with adequacy (URR / spKt/V), plus package purchases and the unit's monthly labs — are done on the web dashboard.",
        }}
      />
      {recording && (
        <ComplicationSheet session={recording} refresh={sessions.refresh} onClose={() => setRecording(undefined)} />
      )}
    </>
  );
}

const TONES = { in_progress: 'success', scheduled: 'info', cancelled: 'warning' } as const;

interface SessionCardProps {
  session: DialysisSession;
  chairs: Chair[] | undefined;
  onRecord: (session: DialysisSession) => void;
}

function SessionCard({ session, chairs, onRecord }: SessionCardProps) {
  const { status = 'scheduled', startedAt, scheduledAt, minutes, complications } = session;
  const hasBegun = status === 'in_progress' || status === 'completed';
  return (
    <BoardCard
      title={session.name}
      subtitle={chairOf(session, chairs)}
      badge={<StatusBadge status={status} tone={labelOf(TONES, status.toLowerCase(), 'neutral' as const)} />}
    >
      <Remarks
        of={[
          startedAt ? `Started ${formatTime(startedAt)}` : scheduledAt && `Scheduled ${formatTime(scheduledAt)}`,
          minutes !== undefined && `${minutes} min`,
          complications.length && { text: plural(complications.length, 'complication'), tone: 'warning' },
          // A colleague must not record the same one again.
          complications.filter(Boolean).join(', '),
          session.isOutOfBalance && { text: 'Package balance exhausted', tone: 'warning' },
        ]}
      />
      {hasBegun ? (
        <Button label="Record complication" variant="outline" size="sm" onPress={() => onRecord(session)} />
      ) : (
        <Caption text="Starting a session records the HD prescription and the machine disinfection check — do that at the unit workstation." />
      )}
    </BoardCard>
  );
}

function chairOf({ stationId }: DialysisSession, chairs: Chair[] | undefined): string {
  if (!stationId) return 'Chair not assigned';
  const chair = chairs?.find(({ id }) => id === stationId);
  const isolation = chairs ? chair?.isIsolated && 'isolation' : 'isolation not known';
  return dots(chair?.name ?? `Station ${stationId.slice(0, 8)}`, isolation);
}

function AtRiskCard({ patient: { name, flags, lastSessionAt, adequacyAlert } }: { patient: AtRiskPatient }) {
  const now = useNow(60_000);
  const urr = adequacyAlert?.urr;
  return (
    <BoardCard
      title={name}
      subtitle={lastSessionAt ? `Last completed session ${timeAgo(lastSessionAt, now)}` : undefined}
      badge={flags.length > 0 && <StatusBadge label={plural(flags.length, 'flag')} tone="warning" />}
    >
      <Marks marks={flags.map((flag) => [titleCase(flag), 'neutral'])} />
      {adequacyAlert && <Caption tone="warning" text={dots('Adequacy alert', urr !== undefined && `URR ${urr}%`)} />}
    </BoardCard>
  );
}
