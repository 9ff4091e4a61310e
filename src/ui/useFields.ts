import { useState } from 'react';

/**
 * What is typed into a form, by field name.
 *
 *     const { fields, bind, bindChoice } = useFields({ email: '', role: 'nurse' });
 *     <Input label="Email" {...bind('email')} />
 *     <Choices label="Role" options={ROLES} {...bindChoice('role')} />
 */
export function useFields<Name extends string>(initial: Record<Name, string> | (() => Record<Name, string>)) {
  const [fields, setFields] = useState(initial);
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
