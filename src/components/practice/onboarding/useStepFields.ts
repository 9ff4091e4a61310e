import { useDraft } from '@/ui/useDraft';

import type { Step } from './steps';

/** What is typed into a step, over what the application has: it is there again after a look at another step. */
export function useStepFields<Name extends string>(step: Step, stored: Record<Name, string>) {
  const [typed, setTyped] = useDraft<Partial<Record<Name, string>>>(`practice onboarding ${step}`, {});
  const fields: Record<Name, string> = { ...stored, ...typed };
  const change = (more: Partial<Record<Name, string>>) => setTyped((now) => ({ ...now, ...more }));
  const bind = (name: Name, keep: (text: string) => string = String) => ({
    value: fields[name],
    // The name is one of the fields'.
    onChangeText: (text: string) => change({ [name]: keep(text) } as Partial<Record<Name, string>>),
  });
  /** Once it is saved. What has been typed since is not what was sent. */
  const clear = () => setTyped((now) => (now === typed ? {} : now));
  return { fields, change, bind, clear };
}
