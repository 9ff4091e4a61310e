import { useState } from 'react';

import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { plural } from '@/core/rules/words';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { Column, Columns } from '@/ui/Columns';
import { EmptyState } from '@/ui/EmptyState';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { Skeleton } from '@/ui/Skeleton';
import { useAction } from '@/ui/useAction';

import { NoteCard } from '../notes/NoteCard';
import type { AdmissionResource } from './carePlanResource';
import { NewTaskCard } from './NewTaskCard';
import { PlanFrame } from './PlanFrame';
import { type Remarks, StateRemark } from './StateRemark';
import { TaskCard } from './TaskCard';
import { type TaskBoardState, useAdmissionPlan } from './useAdmissionPlan';

export function AdmissionPlan({ resource }: { resource: AdmissionResource }) {
  const { hospitalId, admissionId } = resource;
  const board = useAdmissionPlan(resource);
  return (
    <PlanFrame
      of={board.read}
      plan={board.plan}
      addAddendum={(content) =>
        inpatientApi.addAddendum(hospitalId, admissionId, { content, noteType: 'care_plan_addendum' })
      }
      notes={<CareNotes resource={resource} board={board} />}
    >
      <TaskBoard board={board} />
    </PlanFrame>
  );
}

const TASK_REMARKS: Remarks = {
  refreshing: 'Refreshing tasks…',
  'stale-error': 'Showing retained tasks. Refresh before authoring or changing them.',
};

const TaskBoard = ({ board }: { board: TaskBoardState }) => (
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
      {board.plan?.tasks.map((task) => (
        <TaskCard key={task.id} task={task} board={board} />
      ))}
    </Column>
  </Columns>
);

const DIRECTORY_REMARKS: Remarks = {
  empty: 'No currently eligible same-facility doctor or nurse appointments were returned.',
  refreshing: 'Refreshing eligible assignees; assignment is temporarily read-only.',
  'stale-error': 'Showing retained same-scope choices. Assignment is disabled until refresh succeeds.',
};

const DirectoryCard = ({ board: { assignees, directoryState, directoryMessage, read } }: { board: TaskBoardState }) => (
  <Card title="Eligible assignees">
    {directoryState === 'initial-loading' && <Skeleton height={44} />}
    {directoryState === 'unavailable' && (
      <Notice
        tone="danger"
        text={directoryMessage ?? 'Eligible assignees are unavailable.'}
        button={{ label: 'Retry', onPress: read.reload }}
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

function CareNotes({ resource, board: { plan, read } }: { resource: AdmissionResource; board: TaskBoardState }) {
  const [note, setNote] = useState('');
  const { run, busy } = useAction();
  const postNote = () =>
    run('note', () => inpatientApi.addNote(resource.hospitalId, resource.admissionId, note.trim()), {
      check: () => !note.trim() && 'Write a note first',
      ok: 'Note added',
      fail: 'Could not add note',
      tellLate: true,
      then: () => setNote(''),
      refresh: read.reload,
    });
  return (
    <>
      <Card title="Add care note">
        <Caption text="Legacy clinical notes are separate from persisted structured tasks." />
        <Input
          multiline
          placeholder="Document care observations, interventions, goals…"
          editable={!busy()}
          value={note}
          onChangeText={setNote}
        />
        <Button label="Add note" size="sm" loading={busy()} onPress={postNote} />
      </Card>
      {!plan?.notes.length && (
        <EmptyState emoji="📝" title="No notes yet" description="Care notes and observations will appear here." />
      )}
      {plan?.notes.map((one) => (
        <NoteCard key={one.id} note={one} />
      ))}
    </>
  );
}
