import { useAuthStore } from '@/core/session/authStore';
import { EmptyState } from '@/ui/EmptyState';
import { Rows } from '@/ui/Rows';
import { SmallButtons } from '@/ui/SmallButtons';
import { useAction } from '@/ui/useAction';

import { may } from '../rights';
import { StatusCard } from '../StatusCard';
import { endResidentTask, type ResidentTabProps, type TaskEnd, taskEndWords } from './resident';

export function ResidentCare({ ids, resident: { tasks }, reload }: ResidentTabProps) {
  const role = useAuthStore((session) => session.user?.role);
  const { run, busy } = useAction();
  const completeTask = (id: string, end: TaskEnd) =>
    run(id, () => endResidentTask(ids, id, end), { ...taskEndWords(end), refresh: reload });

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
            <SmallButtons
              variant="outline"
              disabled={busy(id)}
              buttons={[
                {
                  label: 'Complete',
                  variant: 'primary',
                  loading: busy(id),
                  onPress: () => completeTask(id, 'completed'),
                },
                may(role, 'skipResidentTask') && { label: 'Skip', onPress: () => completeTask(id, 'skipped') },
              ]}
            />
          )}
        </StatusCard>
      ))}
    </Rows>
  );
}
