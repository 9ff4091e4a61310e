import { useState } from 'react';

import { useCachedQuery } from '@/core/data/useCachedQuery';
import { isCentralSiteId } from '@/core/rules/central/centralHub';
import { choicesOf } from '@/core/rules/choices';
import { useAuthStore } from '@/core/session/authStore';
import { userIdOf } from '@/core/session/sessionUser';
import { useFacilityId } from '@/core/session/useFacilityId';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { SectionHeader } from '@/ui/SectionHeader';
import { SegmentedTabs } from '@/ui/SegmentedTabs';

import { ReviewQueue } from './ReviewQueue';
import { type InpatientRosterEntry, loadRoster, rosterStats, WARD_POLL_MS } from './roster';
import { type RosterExtras, RosterFrame } from './RosterFrame';
import { RosterRow } from './RosterRow';

interface InpatientRosterProps extends RosterExtras {
  context: string;
  liveLabel: string;
  /** Heads the patients who are somebody else's. */
  restLabel?: string;
}

/** The patients of one's unit, one's own first. The central site has no beds: its staff get the review requests. */
export function InpatientRoster(props: InpatientRosterProps) {
  const userId = useAuthStore((session) => userIdOf(session.user)) ?? 'unknown';
  const Roster = isCentralSiteId(useFacilityId()) ? ReviewQueue : UnitRoster;
  return <Roster {...props} userId={userId} />;
}

const STATUSES = choicesOf(['active', 'discharged']);

const NOBODY = {
  mine: {
    emoji: '🛏',
    title: 'No patients assigned to you',
    description: 'Patients assigned to your care will appear here.',
  },
  all: {
    emoji: '🛏',
    title: 'No inpatients assigned',
    description: 'Patients admitted to your unit will appear here for rounding.',
  },
};

function UnitRoster({ userId, restLabel = 'Rest of unit', ...frame }: InpatientRosterProps & { userId: string }) {
  const facilityId = useFacilityId();
  const [status, setStatus] = useState('active');
  const [scope, setScope] = useState<'all' | 'mine'>('all');
  const roster = useCachedQuery(
    `pro.inpatient.roster.${userId}.${facilityId || 'unassigned'}.${status}`,
    () => loadRoster(status),
    { interval: WARD_POLL_MS, enabled: !!facilityId },
  );
  const { rows = [], isList = false, mayGoOn = false } = roster.data ?? {};
  const mine = rows.filter((row) => row.mine);
  const rest = scope === 'all' ? rows.filter((row) => !row.mine) : [];
  const stats = rosterStats(isList ? rows : undefined, { accessDenied: !!roster.accessError });
  return (
    <RosterFrame
      {...frame}
      of={roster}
      rows={[...section('My patients', 'under your care', mine), ...section(restLabel, 'on the unit', rest)]}
      renderItem={drawLine}
      empty={NOBODY[scope]}
      stats={{ 'My patients': stats.mine, 'On unit': stats.onUnit }}
      filters={
        <>
          {mayGoOn && (
            <Notice
              tone="warning"
              text={`Only ${rows.length} patients are listed`}
              note="There may be more. Their charts are on the web console."
            />
          )}
          <Row equal={280}>
            <SegmentedTabs options={STATUSES} value={status} onChange={setStatus} />
            <SegmentedTabs
              wraps
              options={[
                { value: 'all', label: 'All patients' },
                { value: 'mine', label: 'My patients only', badge: mine.length },
              ]}
              value={scope}
              onChange={setScope}
            />
          </Row>
        </>
      }
    />
  );
}

type Line = InpatientRosterEntry | { id: string; title: string; subtitle: string };

const section = (title: string, where: string, rows: InpatientRosterEntry[]): Line[] =>
  rows.length ? [{ id: where, title, subtitle: `${rows.length} ${where}` }, ...rows] : [];

const drawLine = ({ item }: { item: Line }) =>
  'title' in item ? <SectionHeader title={item.title} subtitle={item.subtitle} /> : <RosterRow entry={item} />;
