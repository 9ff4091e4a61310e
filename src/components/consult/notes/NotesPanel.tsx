import { Button } from '@/ui/Button';
import { Caption } from '@/ui/Caption';
import { Card } from '@/ui/Card';
import { CardHead } from '@/ui/CardHead';
import { Input } from '@/ui/Input';
import { Notice } from '@/ui/Notice';
import { Row } from '@/ui/Row';
import { Skeleton } from '@/ui/Skeleton';
import { Stack } from '@/ui/Stack';
import { StatusBadge } from '@/ui/StatusBadge';
import { Text } from '@/ui/Text';

import { type NoteSource, useWorkingNote, type WorkingNote } from './useWorkingNote';

interface NotesPanelProps extends NoteSource {
  consultationType: 'inpatient' | 'outpatient';
  /** For who may add one. */
  onOpenAddendum?: () => void;
}

/** The clinical note: drafted by the AI or by hand, saved, and signed. */
export function NotesPanel({ consultationType, onOpenAddendum, ...source }: NotesPanelProps) {
  const working = useWorkingNote(source);
  const { note, begin, generate, busy } = working;
  const isInpatient = consultationType === 'inpatient';

  if (source.isCompleted) {
    return (
      <Stack>
        <Notice
          tone="neutral"
          text="🔒 Notes are locked for this completed consultation. Use the Add Addendum button to append a new note."
          button={onOpenAddendum && { label: '📋 Add Timestamped Addendum', onPress: onOpenAddendum }}
        />
        {note && <NoteCard note={note} working={working} isLocked />}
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

const STANDINGS = {
  draft: { label: 'Draft', tone: 'neutral' },
  finalized: { label: 'Finalized', tone: 'success' },
  unsaved: { label: 'Not saved', tone: 'warning' },
} as const;

interface NoteCardProps {
  note: WorkingNote;
  working: ReturnType<typeof useWorkingNote>;
  isLocked?: boolean;
}

function NoteCard({ note, working: { edit, save, busy }, isLocked = false }: NoteCardProps) {
  const isOpen = !note.finalized && !isLocked;
  const isSaving = busy('save') || busy('finalize');
  const standing = STANDINGS[isOpen ? 'draft' : note.finalized ? 'finalized' : 'unsaved'];
  return (
    <Card gap="md">
      <CardHead title={note.kind === 'soap' ? 'SOAP note' : 'Discharge summary'}>
        <StatusBadge {...standing} />
      </CardHead>
      {isOpen ? (
        <>
          <Caption text="🤖 AI-generated draft — review and edit before finalizing." />
          <Input
            accessibilityLabel="Clinical note"
            placeholder="Write or edit your clinical SOAP note here…"
            multiline
            // What is being signed must be what is on show.
            editable={!busy('finalize')}
            inputStyle={{ minHeight: 220 }}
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
