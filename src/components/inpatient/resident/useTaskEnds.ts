import { careHomeApi } from '@/core/api/endpoints/careHomes';
import type { SmallButton } from '@/ui/lists/SmallButtons';
import { useAction } from '@/ui/sending/useAction';

import type { ResidentIds } from './resident';

/** The buttons that close a task of a resident's plan, one way or the other. */
export function useTaskEnds({ careHomeId, residentId }: ResidentIds, refresh: () => unknown, about?: string) {
  const { run, busy } = useAction();
  const end = (taskId: string, as: 'completed' | 'skipped') => {
    const send = as === 'skipped' ? careHomeApi.skipTask : careHomeApi.completeTask;
    return run(taskId, () => send(careHomeId, residentId, taskId), {
      about,
      ok: `Task ${as}`,
      fail: 'Could not update task',
      refresh,
    });
  };
  return (taskId: string, maySkip = true): (SmallButton | false)[] => [
    { label: 'Complete', variant: 'primary', loading: busy(taskId), onPress: () => end(taskId, 'completed') },
    maySkip && { label: 'Skip', disabled: busy(taskId), onPress: () => end(taskId, 'skipped') },
  ];
}
