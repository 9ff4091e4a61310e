import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/fields/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { Unsaved } from './Unsaved';
import { type NoteSource, useWorkingNote, type WorkingNote } from './useWorkingNote';

interface NotesPanelProps extends NoteSource {
  consultationType: 'inpatient' | 'outpatient';
  /** For who may add one. */
  onOpenAddendum?: () => void;
}

/** The clinical note: drafted by the AI or by hand, saved, and signed. */
export function NotesPanel({ consultationType, onOpenAddendum, ...source }: NotesPanelProps) {
  const working = useWorkingNote(source);
  const { signed, note, begin, generate, busy } = working;
  const isInpatient = consultationType === 'inpatient';

  if (source.isCompleted) {
    return (
      <Stack>
        <Notice
          tone="neutral"
          text="🔒 Notes are locked for this completed consultation. Use the Add Addendum button to append a new note."
          button={onOpenAddendum && { label: '📋 Add Timestamped Addendum', onPress: onOpenAddendum }}
        />
        {signed && <NoteCard note={signed} working={working} />}
        {note && <NoteCard note={note} working={working} />}
        <Unsaved title="Clinical note" draft={source.draft} field="note" onOpenAddendum={onOpenAddendum} />
      </Stack>
    );
  }
  return (
    <Stack>
      <Row equal>
        <Button label="✨ SOAP note" variant="secondary" loading={busy('soap')} onPress={() => generate('soap')} />
        {isInpatient && (
          <Button
            label="🏥 Discharge"
            variant="outline"
            loading={busy('discharge')}
            onPress={() => generate('discharge')}
          />
        )}
      </Row>
      {!isInpatient && (
        <Caption text="📋 This is an outpatient consultation. Discharge notes are only available for inpatient consultations." />
      )}
      {!note && (busy('soap') || busy('discharge')) && <Skeleton height={200} />}
      {signed && <NoteCard note={signed} working={working} />}
      {note ? (
        <NoteCard note={note} working={working} />
      ) : (
        <Card gap="md">
          <Text muted>
            {`Generate an AI SOAP note${isInpatient ? ' or discharge summary' : ''}, tap + Add to note above, or write one manually.`}
          </Text>
          <Button label="✍️ Write Clinical Note" variant="outline" onPress={begin} />
        </Card>
      )}
    </Stack>
  );
}

interface NoteCardProps {
  note: WorkingNote;
  working: ReturnType<typeof useWorkingNote>;
}

function NoteCard({ note, working: { edit, save, busy, news } }: NoteCardProps) {
  const isSaving = busy('save') || busy('finalize');
  return (
    <Card gap="md">
      <CardHead title={note.kind === 'soap' ? 'SOAP note' : 'Discharge summary'}>
        {note.finalized ? (
          <StatusBadge label="Finalized" tone="success" />
        ) : (
          <StatusBadge label="Draft" tone="neutral" />
        )}
      </CardHead>
      {!note.finalized ? (
        <>
          <Caption text="🤖 AI-generated draft — review and edit before finalizing." />
          <Input
            accessibilityLabel="Clinical note"
            placeholder="Write or edit your clinical SOAP note here…"
            multiline
            // What is being signed must be what is on show.
            editable={!busy('finalize')}
            inputStyle={{ minHeight: 220 }}
            warning={news}
            value={note.content}
            onChangeText={edit}
          />
          <Row equal={110}>
            <Button
              label="Save draft"
              variant="outline"
              loading={busy('save')}
              disabled={isSaving}
              onPress={() => save(note, false)}
            />
            <Button label="Finalize" loading={busy('finalize')} disabled={isSaving} onPress={() => save(note, true)} />
          </Row>
        </>
      ) : (
        <Text selectable>{note.content}</Text>
      )}
    </Card>
  );
}
