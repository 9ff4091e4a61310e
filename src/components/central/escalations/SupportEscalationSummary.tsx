import { usePoll } from '@/core/data/usePoll';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Remarks } from '@/ui/Remarks';
import { StatusBadge } from '@/ui/StatusBadge';

import { couldNotRefresh } from '../couldNotRefresh';
import { EscalationList } from './EscalationList';
import { loadEscalationSummary } from './escalations';

/** The open escalations of all facilities, without anything clinical. */
export function SupportEscalationSummary() {
  const summary = usePoll(loadEscalationSummary, { interval: 20_000 });
  const rows = summary.data;
  return (
    <EscalationList
      of={summary}
      liveLabel="all facilities"
      stats={{
        Open: rows?.filter(({ status }) => status === 'open').length,
        Facilities: rows && new Set(rows.map(({ facilityId }) => facilityId)).size,
      }}
      lead={<Caption text="Read-only overview. Clinical details stay with the facility team." />}
      state={{
        staleNotice: couldNotRefresh(summary.error),
        empty: {
          emoji: '🔔',
          title: 'No open escalations',
          description: 'Open escalations across all facilities will appear here. This view is read-only.',
        },
      }}
      renderItem={({ item: { facilityName, assignee, status, tier, openFor } }) => (
        <Card gap="sm">
          <CardHead title={facilityName} caption={assignee ? `With ${assignee}` : 'No assignee yet'}>
            {!!status && <StatusBadge status={status} tone={status === 'open' ? 'warning' : 'info'} />}
          </CardHead>
          <Remarks of={[{ text: tier, tone: 'warning' }, `Open for ${openFor}`]} />
        </Card>
      )}
    />
  );
}
