import { type Dispatch, type SetStateAction, useEffect, useEffectEvent } from 'react';

import { shownOf, typeOver, type TypedOver } from './typedOver';
import { useKept } from './useKept';

type TypedTexts<Name extends string> = Partial<Record<Name, TypedOver>>;

/**
 * Fields that show a record's own texts, as it is now: mount it under the record's `key`, and pass what is polled. With a
 * `subject`, what was typed is there again when the person comes back, as with `useDraft`, until it stands on the record;
 * `isRead` is false as long as blanks stand for that.
 *
 *     const { fields, bind, changed } = useRecordFields(report.texts);
 *     <Input label="Findings" {...bind('findings')} />
 */
export function useRecordFields<Name extends string>(now: Record<Name, string>, subject?: string, isRead = true) {
  const [typed, setTyped] = useKept<TypedTexts<Name>>(subject, NOTHING_TYPED);
  // Sent without an answer, it has arrived all the same: its draft must not stand over a later correction.
  const hasArrived = isRead && hasBecome(now, typed);
  const forget = useEffectEvent(() => setTyped(NOTHING_TYPED));
  useEffect(() => {
    if (hasArrived) forget();
  }, [hasArrived]);
  return fieldsOver(now, typed, setTyped);
}

const NOTHING_TYPED = {};

/** Whether a record has changed into what was typed over it. */
function hasBecome<Name extends string>(now: Record<Name, string>, typed: TypedTexts<Name>): boolean {
  // The names are the record's own.
  const entries = (Object.keys(now) as Name[]).flatMap((name) => {
    const entry = typed[name];
    return entry ? [{ ...entry, now: now[name] }] : [];
  });
  return entries.some(({ over, now }) => over !== now) && entries.every(({ text, now }) => text.trim() === now.trim());
}

function fieldsOver<Name extends string>(
  now: Record<Name, string>,
  typed: TypedTexts<Name>,
  setTyped: Dispatch<SetStateAction<TypedTexts<Name>>>,
) {
  const recordOf = (name: Name): TypedOver => ({ text: now[name], over: now[name] });
  const show = (name: Name) => shownOf(typed[name], recordOf(name), recordOf(name));
  const set = (name: Name, text: string) =>
    setTyped((before) => ({ ...before, [name]: typeOver(before[name], text, recordOf(name)) }));

  // The names are the record's own.
  const names = Object.keys(now) as Name[];
  const valuesOf = (of: Name[]) => Object.fromEntries(of.map((name) => [name, show(name).value]));
  return {
    fields: valuesOf(names) as Record<Name, string>,
    /** Only what the person has typed. */
    changed: valuesOf(names.filter((name) => name in typed)) as Partial<Record<Name, string>>,
    set,
    /** `keep` gives what is kept of the text as it is typed, such as its digits. */
    bind: (name: Name, keep: (text: string) => string = String) => {
      const { value, note } = show(name);
      return { value, onChangeText: (text: string) => set(name, keep(text)), ...(note && { warning: note }) };
    },
    /** Once it is saved. What has been typed since is not what was sent. */
    reset: () => setTyped((latest) => (latest === typed ? NOTHING_TYPED : latest)),
  };
}
