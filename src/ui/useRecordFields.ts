import { type Dispatch, type SetStateAction, useEffect, useEffectEvent, useState } from 'react';

import { useDraft } from './useDraft';

/**
 * What becomes of a field when the record changes while its form is open: it follows until somebody types there; it stays
 * as it stood on opening, for what a form only proposes, such as a new delivery's batch; or it empties, such as an amount
 * once the balance has changed.
 */
export type IfChanged = 'follows' | 'stays' | 'empties';

/** A typed text, and what the record said when it was typed. */
export type TypedTexts<Name extends string> = Partial<Record<Name, { text: string; over: string }>>;

/** What a field shows, and what is said beside it when the record has changed under the typed text. */
export function shownOf(
  typed: { text: string; over: string } | undefined,
  opened: string,
  now: string,
  ifChanged: IfChanged = 'follows',
): { value: string; note?: string } {
  if (ifChanged === 'empties' && now !== (typed ? typed.over : opened)) return { value: '' };
  if (!typed) return { value: ifChanged === 'stays' ? opened : now };
  const isChanged = ifChanged === 'follows' && now !== typed.over && now.trim() !== typed.text.trim();
  return { value: typed.text, ...(isChanged && { note: `Changed meanwhile: ${now || 'now empty'}` }) };
}

/** A text that is typed on still stands over what the record said at first. */
export const typedOver = (before: { over: string } | undefined, text: string, now: string, ifChanged?: IfChanged) => ({
  text,
  over: ifChanged === 'empties' ? now : (before?.over ?? now),
});

/**
 * Fields that show a record's own texts, as it is now: mount it under the record's `key`, and pass what is polled.
 *
 *     const { fields, bind, changed } = useRecordFields(report.texts);
 *     <Input label="Findings" {...bind('findings')} />
 */
export function useRecordFields<Name extends string>(
  now: Record<Name, string>,
  ifChanged: Partial<Record<Name, IfChanged>> = {},
) {
  return useFieldsOver(now, useState<TypedTexts<Name>>({}), ifChanged);
}

/**
 * The same for long texts, which are there again when the person comes back to their subject, as with `useDraft`. `read`
 * is the record as it is now, once it is known, and `blank` what stands for it until then.
 */
export function useDraftRecordFields<Name extends string>(
  subject: string,
  read: Record<Name, string> | undefined,
  blank: Record<Name, string>,
) {
  const [typed, setTyped] = useDraft<TypedTexts<Name>>(subject, NOTHING_TYPED);
  // Sent without an answer, it has arrived all the same: its draft must not stand over a later correction.
  const hasArrived = !!read && hasBecome(read, typed);
  const forget = useEffectEvent(() => setTyped(NOTHING_TYPED));
  useEffect(() => {
    if (hasArrived) forget();
  }, [hasArrived]);
  return useFieldsOver(read ?? blank, [typed, setTyped]);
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

function useFieldsOver<Name extends string>(
  now: Record<Name, string>,
  [typed, setTyped]: [TypedTexts<Name>, Dispatch<SetStateAction<TypedTexts<Name>>>],
  ifChanged: Partial<Record<Name, IfChanged>> = {},
) {
  const [opened] = useState(now);
  const show = (name: Name) => shownOf(typed[name], opened[name], now[name], ifChanged[name]);
  const set = (name: Name, text: string) =>
    setTyped((before) => ({ ...before, [name]: typedOver(before[name], text, now[name], ifChanged[name]) }));

  // The names are the record's own.
  const names = Object.keys(now) as Name[];
  const valuesOf = (of: Name[]) => Object.fromEntries(of.map((name) => [name, show(name).value]));
  return {
    fields: valuesOf(names) as Record<Name, string>,
    /** Only what the person has typed. */
    changed: valuesOf(names.filter((name) => name in typed)) as Partial<Record<Name, string>>,
    set,
    bind: (name: Name) => {
      const { value, note } = show(name);
      return { value, onChangeText: (text: string) => set(name, text), ...(note && { warning: note }) };
    },
    reset: () => setTyped({}),
  };
}
