import { useEffect, useRef, useState } from 'react';

import { isAmbiguousApiFailure } from '@/core/api/errors';

import { briefly } from './briefly';
import type { Choice } from './Choices';
import { showFirstError } from './firstError';
import type { InputProps } from './Input';
import { useSubjectName } from './Subject';
import { type ActionWords, useAction } from './useAction';
import { useDraft } from './useDraft';
import { type IfChanged, shownOf, type TypedTexts, typedOver } from './useRecordFields';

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
  ifChanged?: IfChanged;
  /** What is wrong with it, if anything. Said under the field from the first try to send, which it prevents. */
  check?: (text: string, values: Values<Name>) => string | false | null | undefined;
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
  send: (values: Values<Name>) => Promise<Answer>;
  /** What was typed outlives a closed sheet until it has been sent; else each opening starts anew. */
  keepsDraft?: boolean;
  /** It may be closed while it sends; its outcome is told all the same. */
  closesWhileSending?: boolean;
  /** Where such a sheet is only mounted while it is open: whom it is about, so that a failure brings back what was typed. */
  draft?: string;
  /**
   * What shows that it has arrived, where the same may rightly be sent twice, such as a balance or a stock: once that has
   * changed after a try without an answer, the fields that `empties` do so, and nobody sends it again unawares.
   */
  seen?: (values: Values<Name>) => unknown;
  /** What it changes, such as `refill 7`: while that is under way, another opening gives no second go. */
  thing?: string;
}

/** What a form does, however it is drawn: which texts it holds, when they go out, and when they are gone. */
export function useForm<Name extends string, Answer>(props: FormProps<Name, Answer>) {
  const { visible, onClose, title, fields, initial, check, send, then, keepsDraft = false } = props;
  const now = Object.fromEntries(fields.map(({ name }) => [name, initial?.[name] ?? ''])) as Values<Name>;
  const [opened, setOpened] = useState(now);
  // Only what the person has changed: a field or first value that arrives late still counts.
  const [unsent, setUnsent] = useDraft<TypedTexts<Name>>(`form ${props.draft}`, {});
  const [typed, setTyped] = useState(unsent);
  const [wasTried, setWasTried] = useState(false);
  const shown = (field: Field<Name>) =>
    shownOf(typed[field.name], opened[field.name] ?? '', now[field.name], field.ifChanged);
  const values = Object.fromEntries(fields.map((field) => [field.name, shown(field).value])) as Values<Name>;
  const [wasVisible, setWasVisible] = useState(visible);
  const [opening, setOpening] = useState(0);
  // Each opening sends for itself: the late answer to a former one neither holds this one's button nor closes it.
  const { thing } = props;
  const { run, busy } = useAction({ thing, exclusive: !!thing });
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) {
      setOpening(opening + 1);
      setWasTried(false);
      setOpened(now);
    } else if (!keepsDraft && !busy(opening)) {
      // What is closed while it is sent is there again should that fail.
      setTyped({});
    }
  }
  const seenOf = (of: typeof values) => JSON.stringify(props.seen?.(of));
  const [lost, setLost] = useState<{ values: typeof values; typed: typeof typed; seen: string }>();
  if (lost && seenOf(lost.values) !== lost.seen) {
    const arrived = fields.filter(({ name, ifChanged }) => ifChanged === 'empties' && typed[name] === lost.typed[name]);
    setLost(undefined);
    setTyped({ ...typed, ...Object.fromEntries(arrived.map(({ name }) => [name, undefined])) });
  }
  const onShow = useRef<number>(undefined);
  useEffect(() => {
    onShow.current = visible ? opening : undefined;
  }, [visible, opening]);

  const [sent, setSent] = useState<{ opening: number; typed: typeof typed }>();
  // What is still on its way must not go a second time.
  const isSending =
    (thing && busy()) || busy(opening) || (sent !== undefined && sent.typed === typed && busy(sent.opening));
  const isLocked = isSending && !props.closesWhileSending;
  const subject = useSubjectName();

  const asked = fields.filter(({ when }) => when?.(values) ?? true);
  const faultOf = (field: Field<Name>) => field.check?.(values[field.name], values) || undefined;

  const keep = (texts: typeof typed) => props.draft && setUnsent(texts);
  const sendKept = async () => {
    keep(typed);
    const answer = await send(values);
    keep({});
    return answer;
  };
  const close = () => {
    if (!isSending) keep({});
    onClose();
  };
  const submit = () => {
    setWasTried(true);
    if (asked.some(faultOf)) return showFirstError();
    setSent({ opening, typed });
    const seen = seenOf(values);
    void run(opening, sendKept, {
      ...props,
      about: props.about ?? subject ?? title,
      check: () => check?.(values),
      otherwise: (failure) => {
        if (isAmbiguousApiFailure(failure)) setLost({ values, typed, seen });
        return props.otherwise?.(failure);
      },
      then: async (answer) => {
        await briefly(() => then?.(answer));
        // What was typed since is not what was sent.
        setTyped((latest) => (latest === typed ? {} : latest));
        if (onShow.current === opening) onClose();
      },
    });
  };
  const set =
    ({ name, ifChanged }: Field<Name>) =>
    (text: string | null) =>
      setTyped((before) => ({ ...before, [name]: typedOver(before[name], text ?? '', now[name], ifChanged) }));

  return {
    asked,
    values,
    /** A field's text, and what is said beside it. */
    shown: (field: Field<Name>) => ({ ...shown(field), fault: wasTried ? faultOf(field) : undefined }),
    set,
    submit,
    close,
    isSending,
    isLocked,
  };
}
