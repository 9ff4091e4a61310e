import { useState } from 'react';

import type { Field, Values } from './form';
import { shownOf, typeOver, type TypedOver } from './typedOver';
import { useMeasured } from './useMeasured';

type Texts<Name extends string> = Partial<Record<Name, TypedOver>>;

const NOTHING_TYPED = {};

/** Passwords, PINs and codes are gone with their sheet. */
const isSecret = ({ secureTextEntry, autoComplete }: Field<string>) =>
  secureTextEntry || autoComplete === 'one-time-code';

const without = <Name extends string>(typed: Texts<Name>, sent: Texts<Name>) =>
  // The names are those of the form.
  Object.fromEntries(
    Object.entries(typed).filter(([name, text]) => JSON.stringify(text) !== JSON.stringify(sent[name as Name])),
  ) as Texts<Name>;

/** The texts of a form: what the record says, what was typed over it, and what stands there now. */
export function useFormTexts<Name extends string>(
  fields: readonly Field<Name>[],
  initial: Partial<Values<Name>> = {},
  subject?: string,
  isMeasured = false,
) {
  const recordOf = (field: Field<Name>): TypedOver => {
    const text = initial[field.name] ?? '';
    return { text, over: text };
  };
  const allOf = <Value>(of: (field: Field<Name>) => Value) =>
    // The fields are all there are.
    Object.fromEntries(fields.map((field) => [field.name, of(field)])) as Record<Name, Value>;

  // Only what the person has changed: a field or first value that arrives late still counts.
  const [kept, setKept] = useMeasured<Texts<Name>>(subject, NOTHING_TYPED, isMeasured);
  const [secrets, setSecrets] = useState<Texts<Name>>(NOTHING_TYPED);
  const [opened, setOpened] = useState<Texts<Name>>(() => allOf(recordOf));
  const typed: Texts<Name> = { ...kept, ...secrets };

  const shownIn = (texts: Texts<Name>, field: Field<Name>) => {
    const record = recordOf(field);
    return shownOf(texts[field.name], opened[field.name] ?? record, record, field.ifChanged);
  };
  const valuesOf = (texts: Texts<Name>) => allOf((field) => shownIn(texts, field).value);
  return {
    values: valuesOf(typed),
    valuesOf,
    /** What the record said when somebody began to type there, else what it says now. */
    over: allOf((field) => typed[field.name]?.over ?? recordOf(field).over ?? ''),
    /** What stands in each field, and over what. A secret isn't remembered. */
    held: allOf((field) =>
      isSecret(field) ? { text: '' } : (typed[field.name] ?? { ...recordOf(field), text: shownIn(typed, field).value }),
    ),
    shown: (field: Field<Name>) => shownIn(typed, field),
    set: (field: Field<Name>) => (text: string | null) => {
      const { name } = field;
      const entry = { [name]: typeOver(typed[name], text ?? '', recordOf(field)) };
      if (isSecret(field)) setSecrets((before) => ({ ...before, ...entry }));
      else setKept((before) => ({ ...before, ...entry }));
    },
    isTyped: Object.keys(typed).length > 0,
    /** Of what was typed, only this stays. */
    keep: (texts: Texts<Name> = NOTHING_TYPED) => setKept(texts),
    /** Whether nothing else has been typed since. */
    isStill: (sent: Texts<Name>) => Object.keys(without(typed, sent)).length === 0,
    /** Once it was sent: what has been typed since stays. */
    startOver: (sent: Texts<Name>) => {
      setOpened(allOf((field) => ({ ...recordOf(field), text: '' })));
      setKept((now) => without(now, sent));
      setSecrets(NOTHING_TYPED);
    },
  };
}
