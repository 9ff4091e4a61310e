import type { ReactNode } from 'react';

import { Field } from '@/ui/fields/Field';
import { Stack } from '@/ui/Stack';

import { AddToNoteChip } from './AddToNoteChip';
import type { AppendToNote } from './briefNote';

interface NoteFieldProps {
  label: string;
  /** Its title in the note. */
  section: string;
  /** Without one, the field isn't drawn. */
  text?: string;
  /** What is seen, where that differs from what is written into the note. */
  shown?: ReactNode;
  chip?: string;
  onAppend?: AppendToNote;
}

/** A part of the brief that one tap copies into the note. */
export function NoteField({ label, section, text, shown, chip, onAppend }: NoteFieldProps) {
  if (!text) return null;
  return (
    <Stack gap="xs">
      <Field label={label} value={shown ?? text} />
      {onAppend && <AddToNoteChip label={chip} onPress={() => onAppend(section, text)} />}
    </Stack>
  );
}
