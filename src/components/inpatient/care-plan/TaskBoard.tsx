import { plural } from '@/core/rules/words';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Rows } from '@/ui/lists/Rows';
import { Notice } from '@/ui/Notice';
import { Skeleton } from '@/ui/Skeleton';

import { NewTaskCard } from './NewTaskCard';
import { type Remarks, StateRemark } from './StateRemark';
import { TaskCard } from './TaskCard';
import type { TaskBoardState } from './useAdmissionPlan';

const TASK_REMARKS: Remarks = {
  refreshing: 'Refreshing tasks…',
  'stale-error': 'Showing retained tasks. Refresh before authoring or changing them.',
};

export const TaskBoard = ({ board }: { board: TaskBoardState }) => (
  <Columns>
    <Column>
      {board.isAuthor ? (
        <NewTaskCard board={board} />
      ) : (
        <Card>
          <Caption text="Hospital care-plan authoring is available only to the doctor and nurse roles authorized by the backend contract." />
        </Card>
      )}
      <DirectoryCard board={board} />
    </Column>
    <Column>
      <StateRemark state={board.taskState} remarks={TASK_REMARKS} />
      {board.taskState === 'empty' && (
        <EmptyState
          emoji="📋"
          title="No persisted care plan tasks"
          description="An authoritative task list was loaded and is empty."
          fill={false}
        />
      )}
      <Rows>
        {board.plan?.tasks.map((task) => (
          <TaskCard key={task.id} task={task} board={board} />
        ))}
      </Rows>
    </Column>
  </Columns>
);

const DIRECTORY_REMARKS: Remarks = {
  empty: 'No currently eligible same-facility doctor or nurse appointments were returned.',
  refreshing: 'Refreshing eligible assignees; assignment is temporarily read-only.',
  'stale-error': 'Showing retained same-scope choices. Assignment is disabled until refresh succeeds.',
};

const DirectoryCard = ({
  board: { assignees, directoryState, directoryMessage, directory },
}: {
  board: TaskBoardState;
}) => (
  <Card title="Eligible assignees">
    {directoryState === 'initial-loading' && <Skeleton height={44} />}
    {directoryState === 'unavailable' && (
      <Notice
        tone="danger"
        text={directoryMessage ?? 'Eligible assignees are unavailable.'}
        button={{ label: 'Retry', onPress: directory.reload }}
      />
    )}
    <StateRemark state={directoryState} remarks={DIRECTORY_REMARKS} />
    {assignees && directoryState !== 'empty' && (
      <Caption
        text={`${plural(assignees.length, 'current-scope eligible appointment')} available. Choose a safe name on each non-terminal task.`}
      />
    )}
  </Card>
);
