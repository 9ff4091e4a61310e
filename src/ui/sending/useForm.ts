import { useEffect, useRef, useState } from 'react';

import { dots } from '@/core/rules/words';

import { showFirstError } from '../fields/firstError';
import { useSubjectName } from '../Subject';
import { toast } from '../toast';
import { briefly } from './briefly';
import type { Field, FormProps, Values } from './form';
import { useAction } from './useAction';
import { useAttempt } from './useAttempt';
import { useClosed } from './useClosed';
import { useFormTexts } from './useFormTexts';
import { useKept } from './useKept';
import { useUnsent } from './useUnsent';

const NO_HABITS = {};

/** What one opening of a form does, however it is drawn: when its texts go out, and when they are gone. */
export function useForm<Name extends string, Answer>(props: FormProps<Name, Answer>) {
  const { onClose, title, fields, check, send, seen, draft, readings, ...told } = props;
  const { thing = draft } = props;
  const about = thing ?? readings;
  // Another form may change the same thing.
  const subject = about && `${title}: ${about}`;
  const [habits, setHabits] = useKept<Partial<Values<Name>>>(`habits of ${title}`, NO_HABITS);
  const isOffered = ({ name, options }: Field<Name>) => options?.some(({ value }) => value === habits[name]);
  const usual = fields.filter(isOffered).map(({ name }) => [name, habits[name]]);
  const texts = useFormTexts(fields, { ...props.initial, ...Object.fromEntries(usual) }, subject, !!readings);
  const { values } = texts;
  const [wasTried, setWasTried] = useState(false);
  const [isBegun, setBegun] = useState(!draft && !readings && texts.isTyped);
  // It has arrived, be it from a former opening.
  if (isBegun && !texts.isTyped) setBegun(false);

  const isShown = useRef(false);

  const action = useAction({ thing, exclusive: !!thing });
  const subjectName = useSubjectName();
  const words = { ...told, about: props.about ?? subjectName ?? title };
  const attempt = useAttempt(
    subject,
    (sent: typeof texts.held) => seen?.(texts.valuesOf(sent)),
    (sent) => {
      toast.info(`${title}: the first try has arrived after all.`);
      if (!texts.isStill(sent)) return;
      texts.startOver(sent);
      // Whoever opens it once that has arrived wants it for another entry.
      if (isShown.current) onClose();
    },
  );
  // Behind that of the attempt, which tells at once what has arrived since the last opening.
  useEffect(() => void (isShown.current = true), []);
  useClosed(draft ? undefined : subject, () => {
    // What is on its way is there again should it fail.
    if (!attempt.isSending()) texts.keep(attempt.isOpen() ? attempt.lost : undefined);
  });
  const unsent = useUnsent<Values<Name>, Answer>(readings && subject, {
    write: (reading, at) => send(reading, { over: texts.over, at }),
    describe: (reading) => dots(...fields.map(({ name, label }) => reading[name] && `${label}: ${reading[name]}`)),
    action,
    words,
  });

  const asked = fields.filter(({ when }) => when?.(values) ?? true);
  const faultOf = (field: Field<Name>) => field.check?.(values[field.name], values) || undefined;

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
      check: () =>
        check?.(values) ||
        // Pressed again for want of an answer, it would record nothing as another reading.
        (unsent.unsent.length > 0 &&
          !asked.some(({ name }) => values[name].trim()) &&
          'Nothing new is entered. The last one stands above: send that one again.'),
      then: async (answer) => {
        await briefly(() => props.then?.(answer));
        onClose();
      },
    });
  };
  const isSending = action.busy(thing ? undefined : 'send');
  const startOver = () => {
    attempt.moveOn();
    texts.keep();
    setBegun(false);
  };

  return {
    asked,
    values,
    /** A field's text, and what is said beside it. */
    shown: (field: Field<Name>) => ({ ...texts.shown(field), fault: wasTried ? faultOf(field) : undefined }),
    set: (field: Field<Name>) => (text: string | null) => {
      texts.set(field)(text);
      if (field.habit) setHabits((now) => ({ ...now, [field.name]: text ?? '' }));
    },
    submit,
    /** What is being sent is held still. */
    isSending,
    /** What comes back should it fail may be left meanwhile. */
    isLocked: isSending && !subject,
    /** Given where the form opened with what was typed before: that may be about somebody else. */
    startOver: isBegun ? startOver : undefined,
    unsent: unsent.unsent,
  };
}
