import { inpatientApi } from '@/core/api/endpoints/inpatient';
import { useAuthStore } from '@/core/session/authStore';
import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { EmptyState } from '@/ui/EmptyState';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { useAction } from '@/ui/sending/useAction';
import { timesIn, useDraft } from '@/ui/sending/useDraft';

import { notesBy } from '../notes/note';
import { NoteCard } from '../notes/NoteCard';
import type { AdmissionResource } from './carePlanResource';
import type { TaskBoardState } from './useAdmissionPlan';

export function CareNotes({ resource, board: { plan, read } }: { resource: AdmissionResource; board: TaskBoardState }) {
  const subject = `care note ${resource.admissionId}`;
  const me = useAuthStore(({ user }) => user);
  const own = notesBy(me, plan?.notes)?.map(({ body }) => body);
  const [note, setNote, sendNote] = useDraft(subject, '', (text) => timesIn(own, text));
  const { run, busy } = useAction({ thing: subject });
  const postNote = () =>
    run('note', () => sendNote(() => inpatientApi.addNote(resource.hospitalId, resource.admissionId, note.trim())), {
      check: () => !note.trim() && 'Write a note first',
      ok: 'Note added',
      fail: 'Could not add note',
      refresh: read.refresh,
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
      {plan && !plan.notes && (
        <Notice
          tone="warning"
          text="The notes could not be read."
          button={{ label: 'Try again', onPress: () => void read.refresh() }}
        />
      )}
      {plan?.notes?.length === 0 && (
        <EmptyState emoji="📝" title="No notes yet" description="Care notes and observations will appear here." />
      )}
      {plan?.notes?.map((one) => (
        <NoteCard key={one.id} note={one} />
      ))}
    </>
  );
}
