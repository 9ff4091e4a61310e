import { useState } from 'react';

import { dots } from '@/core/rules/words';

import { briefly } from './briefly';
import type { Choice } from './Choices';
import { showFirstError } from './firstError';
import type { InputProps } from './Input';
import { useSubjectName } from './Subject';
import { toast } from './toast';
import { type ActionWords, useAction } from './useAction';
import { useAttempt } from './useAttempt';
import { useFormTexts } from './useFormTexts';
import { useUnsent } from './useUnsent';

export type Values<Name extends string> = Record<Name, string>;

/** A row of the form; what is typed is as the kit's `Input` has it, by its own names. */
export interface Field<Name extends string> extends Omit<InputProps, 'value' | 'onChangeText' | 'label'> {
  name: Name;
  label: string;
  /** One of these instead of typed text. */
  options?: readonly Choice<string>[];
  /** Choices that belong to the row above: only a screen reader hears their label. */
  hideLabel?: boolean;
  /** A second tap takes the choice back. */
  clearable?: boolean;
  /** What is kept of the text as it is typed, such as its digits. */
  filter?: (text: string) => string;
  /** Shares its line with a neighbour. */
  half?: boolean;
  /** The field is asked for only then. */
  when?: (values: Values<Name>) => boolean;
  /** What becomes of it when its `initial` text changes while the form is open; it follows unless given. */
  ifChanged?: 'follows' | 'stays';
  /** For an amount: the balance or stock that it is reckoned against. Once that has changed it is to be typed anew. */
  against?: unknown;
  /** What is wrong with it, if anything. Said under the field from the first try to send, which it prevents. */
  check?: (text: string, values: Values<Name>) => string | false | null | undefined;
}

interface Typed<Name extends string> {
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
   * Whom or what it is about, such as `refill 7`: what was typed is there again, also when the sheet was gone, until it has
   * been sent, and the sheet may be closed while it sends. Without it, each opening starts anew.
   */
  draft?: string;
  /** What it changes, such as `refill 7`, where another form does so, too: only one of them is sent at a time. */
  thing?: string;
  /** How many entries on show say it: once there is one more after a lost answer, it has arrived, and leaves the form. */
  seen?: (values: Values<Name>) => number | undefined;
  /**
   * The same for what was measured, or has happened at that moment: it never goes along with a later reading. One without
   * an answer stands apart, with its time, until it is sent again or discarded.
   */
  readings?: string;
}

/** What one opening of a form does, however it is drawn: when its texts go out, and when they are gone. */
export function useForm<Name extends string, Answer>(props: FormProps<Name, Answer>) {
  const { onClose, title, fields, check, send, seen, draft, readings, ...told } = props;
  const subject = (draft ?? readings) && `form ${draft ?? readings}`;
  const { thing = draft && subject } = props;
  const texts = useFormTexts(fields, props.initial, subject, !!readings);
  const { values } = texts;
  const [wasTried, setWasTried] = useState(false);

  const action = useAction({ thing, exclusive: !!thing });
  const subjectName = useSubjectName();
  const words = { ...told, about: props.about ?? subjectName ?? title };
  const attempt = useAttempt(
    subject,
    // Without a list that shows it, a balance that has changed since may say that it has arrived.
    (sent: typeof texts.held) => (seen ? seen(texts.valuesOf(sent)) : texts.hasChanged(sent) ? Infinity : 0),
    (sent) => {
      if (!seen) return;
      toast.info(`${title}: the first try has arrived after all.`);
      if (!texts.isStill(sent)) return;
      texts.startOver(sent);
      onClose();
    },
  );
  const unsent = useUnsent<Values<Name>, Answer>(readings && subject, {
    write: (reading, at) => send(reading, { over: texts.over, at }),
    describe: (reading) => dots(...fields.map(({ name, label }) => reading[name] && `${label}: ${reading[name]}`)),
    action,
    words,
  });

  const asked = fields.filter(({ when }) => when?.(values) ?? true);
  const faultOf = (field: Field<Name>) =>
    texts.shown(field).fault ?? (field.check?.(values[field.name], values) || undefined);

  const sendValues = async () => {
    const sent = texts.held;
    const startOver = () => texts.startOver(sent);
    if (readings) return unsent.send(values, startOver);
    const answer = await attempt.send(sent, () => send(values, { over: texts.over, at: Date.now() }));
    startOver();
    return answer;
  };
  const submit = () => {
    setWasTried(true);
    if (asked.some(faultOf)) return showFirstError();
    void action.run('send', sendValues, {
      ...words,
      check: () => check?.(values),
      then: async (answer) => {
        await briefly(() => props.then?.(answer));
        onClose();
      },
    });
  };
  const close = () => {
    if (!draft) attempt.discard();
    onClose();
  };

  const isSending = action.busy(thing ? undefined : 'send');
  return {
    asked,
    values,
    /** A field's text, and what is said beside it. */
    shown: (field: Field<Name>) => ({ ...texts.shown(field), fault: wasTried ? faultOf(field) : undefined }),
    set: texts.set,
    submit,
    close,
    /** What is being sent is held still. */
    isSending,
    /** What comes back should it fail may be left meanwhile. */
    isLocked: isSending && !draft && !readings,
    unsent: unsent.unsent,
  };
}
