import { type Dispatch, type SetStateAction, useState } from 'react';

import type { Seen } from './useAttempt';
import { useDraft, useSheetDraft } from './useDraft';

/**
 * What is typed into a form, by field name.
 *
 *     const { fields, bind, bindChoice } = useFields({ email: '', role: 'nurse' });
 *     <Input label="Email" {...bind('email')} />
 *     <Choices label="Role" options={ROLES} {...bindChoice('role')} />
 */
export function useFields<Name extends string>(initial: Record<Name, string> | (() => Record<Name, string>)) {
  return formOf(useState(initial), initial);
}

/** The same for what is there again when the person comes back to its subject, as with `useDraft`. */
export function useDraftFields<Name extends string>(
  subject: string | undefined,
  blank: Record<Name, string>,
  seen?: Seen<Record<Name, string>>,
) {
  const [fields, setFields, send, attempt] = useDraft(subject, blank, seen);
  return { ...formOf([fields, setFields], blank), send, attempt };
}

/** The same for a sheet that is mounted for each opening, as with `useSheetDraft`. */
export function useSheetFields<Name extends string>(
  subject: string | undefined,
  blank: Record<Name, string>,
  seen?: Seen<Record<Name, string>>,
) {
  const [fields, setFields, send] = useSheetDraft(subject, blank, seen);
  return { ...formOf([fields, setFields], blank), send };
}

function formOf<Name extends string>(
  [fields, setFields]: [Record<Name, string>, Dispatch<SetStateAction<Record<Name, string>>>],
  initial: Record<Name, string> | (() => Record<Name, string>),
) {
  const set = (name: Name, text: string) => setFields((now) => ({ ...now, [name]: text }));
  const bind = (name: Name) => ({ value: fields[name], onChangeText: (text: string) => set(name, text) });
  const bindChoice = (name: Name) => ({ value: fields[name], onChange: (value: string) => set(name, value) });
  /** Back to the first values, or to other ones such as a record's. */
  const reset = (to?: Partial<Record<Name, string>>) =>
    setFields({ ...(typeof initial === 'function' ? initial() : initial), ...to });
  return { fields, set, bind, bindChoice, reset };
}

/**
 * What a form sends: texts trimmed, and nothing of what was left empty. Not for passwords, whose blanks count. Its type
 * comes from the body that it is for, so a misspelt field doesn't compile; where there is none, name it:
 * `compact<Visit>(fields)`.
 */
export const compact = <Body extends object>(body: {
  [Name in keyof NoInfer<Body>]?: Body[Name] | '' | null;
}): Partial<Body> =>
  // Only what is blank is missing.
  Object.fromEntries(
    Object.entries(body)
      .map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value])
      .filter(([, value]) => value !== '' && value !== null && value !== undefined),
  ) as Partial<Body>;
