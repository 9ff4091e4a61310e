import type { ReactNode } from 'react';

import type { Choice } from '../fields/Choices';
import type { InputProps } from '../fields/Input';
import type { ActionWords } from './useAction';

export type Values<Name extends string> = Record<Name, string>;

/** A row of the form; what is typed is as the kit's `Input` has it, by its own names. */
export interface Field<Name extends string> extends Omit<InputProps, 'value' | 'onChangeText' | 'label'> {
  name: Name;
  label: string;
  /** One of these instead of typed text. */
  options?: readonly Choice<string>[];
  /** A box to tick instead: blank until it is. */
  isBox?: boolean;
  /** Choices that belong to the row above: only a screen reader hears their label. */
  hideLabel?: boolean;
  /** A second tap takes the choice back. */
  clearable?: boolean;
  /** What is kept of the text as it is typed, such as its digits. */
  filter?: (text: string) => string;
  /** What was chosen last stands there first, whatever the form is about by then. */
  habit?: boolean;
  /** Shares its line with a neighbour. */
  half?: boolean;
  /** What stands between it and the field before it. */
  above?: ReactNode;
  /** The field is asked for only then. */
  when?: (values: Values<Name>) => boolean;
  /** What becomes of it when its `initial` text changes while the form is open; it follows unless given. */
  ifChanged?: 'follows' | 'stays';
  /** What is wrong with it, if anything. Said under the field from the first try to send, which it prevents. */
  check?: (text: string, values: Values<Name>) => string | false | null | undefined;
}

export interface Typed<Name extends string> {
  /** What the record said under each text as it was typed: for whoever puts the changes over the latest one. */
  over: Values<Name>;
  /** In epoch milliseconds; earlier than now for one of the `readings` that is sent again. */
  at: number;
}

export interface FormProps<Name extends string, Answer> extends Omit<ActionWords<Answer>, 'check'> {
  visible: boolean;
  /** The person closes the sheet, or its form was sent. */
  onClose: () => void;
  title: string;
  fields: readonly Field<Name>[];
  initial?: Partial<Values<Name>>;
  /** The first thing that is wrong, if any: it is said, and nothing is sent. */
  check?: (values: Values<Name>) => string | false | null | undefined;
  send: (values: Values<Name>, typed: Typed<Name>) => Promise<Answer>;
  /**
   * Whom or what it is about, such as `refill 7`. Closing the form gives up what was typed. There again, and said to be so,
   * is only what may have arrived, and what nobody has closed: its screen went, or the session ended. One form about it is
   * sent at a time, and may be closed meanwhile.
   */
  thing?: string;
  /** The same for what takes long to write about one patient or item: it outlives a closing, too, until it was sent. */
  draft?: string;
  /** How many entries on show say it: once there is one more after a lost answer, it has arrived, and leaves the form. */
  seen?: (values: Values<Name>) => number | undefined;
  /**
   * The same for what was measured, or has happened at that moment: it never goes along with a later reading. One without
   * an answer stands apart, with its time, until it is sent again or discarded.
   */
  readings?: string;
}
