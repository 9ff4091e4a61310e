import { useAuthStore } from '@/core/session/authStore';
import { EmptyState } from '@/ui/EmptyState';
import { Rows } from '@/ui/lists/Rows';
import { SmallButtons } from '@/ui/lists/SmallButtons';

import { may } from '../rights';
import { StatusCard } from '../StatusCard';
import type { ResidentTabProps } from './resident';
import { useTaskEnds } from './useTaskEnds';

export function ResidentCare({ ids, resident: { tasks }, reload }: ResidentTabProps) {
  const role = useAuthStore((session) => session.user?.role);
  const endsOf = useTaskEnds(ids, reload);

  if (!tasks.length) {
    return <EmptyState emoji="🗓" title="No care-plan tasks" description="Scheduled daily care tasks appear here." />;
  }
  return (
    <Rows>
      {tasks.map(({ id, title, description, when, status }, place) => (
        <StatusCard
          key={id ?? place}
          title={title ?? description ?? 'Care task'}
          caption={when || '—'}
          badge={{ status }}
        >
          {!!id && !['completed', 'done', 'skipped'].includes(status) && (
            <SmallButtons variant="outline" buttons={endsOf(id, may(role, 'skipResidentTask'))} />
          )}
        </StatusCard>
      ))}
    </Rows>
  );
}
