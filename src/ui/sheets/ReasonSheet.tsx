import { type ComponentProps } from 'react';

import { FormSheet } from './FormSheet';

type FormProps<Answer> = ComponentProps<typeof FormSheet<'reason', Answer>>;

interface ReasonSheetProps<Answer> extends Omit<FormProps<Answer>, 'fields' | 'send' | 'check'> {
  /** The question that the text answers. */
  label: string;
  placeholder?: string;
  /** Said when the reason is missing or too short. */
  missing?: string;
  /** The fewest signs that make a reason; 0 when it may be left out. */
  min?: number;
  /** The most signs, where the server has a limit. */
  max?: number;
  /** Given the trimmed reason. */
  send: (reason: string) => Promise<Answer>;
}

/** "Why?", before something is done that others will ask about. */
export function ReasonSheet<Answer>(props: ReasonSheetProps<Answer>) {
  const { label, placeholder, missing = 'Give a reason first', min = 1, max, send, ...form } = props;
  return (
    <FormSheet
      {...form}
      fields={[{ name: 'reason', label, placeholder, multiline: true, maxLength: max }]}
      check={({ reason }) => reason.trim().length < min && missing}
      send={({ reason }) => send(reason.trim())}
    />
  );
}
