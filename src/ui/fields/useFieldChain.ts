import { useRef } from 'react';
import type { TextInput } from 'react-native';

/** The keyboard's key leads from one of these fields to the next, and puts the keyboard away after the last. */
export function useFieldChain<Name extends string>(names: readonly Name[]) {
  const fields = useRef(new Map<Name, TextInput | null>());
  return (name: Name) => {
    const place = names.indexOf(name);
    if (place < 0) return undefined;
    const next = names[place + 1];
    return {
      ref: (field: TextInput | null) => void fields.current.set(name, field),
      returnKeyType: next ? 'next' : 'done',
      submitBehavior: next ? 'submit' : 'blurAndSubmit',
      onSubmitEditing: () => next && fields.current.get(next)?.focus(),
    } as const;
  };
}
