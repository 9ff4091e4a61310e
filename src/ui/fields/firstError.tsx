import { type RefObject, useEffect } from 'react';
import type { TextInput } from 'react-native';
import { create } from 'zustand';

import { useInView } from '@/core/data/useInView';

const useAsked = create(() => ({ times: 0 }));
let isWanted = false;

/** Brings the first field with an error into sight, once the errors that were just set are drawn. */
export function showFirstError(): void {
  isWanted = true;
  useAsked.setState(({ times }) => ({ times: times + 1 }));
  // Where no field answers, an error that comes later must not take the focus from who is typing.
  setTimeout(() => (isWanted = false), 500);
}

/** Drawn by a field for as long as it has an error. Effects run from the top of the form down: the first one wins. */
export function Faulty({ field }: { field: RefObject<TextInput | null> }) {
  const { focused } = useInView();
  const times = useAsked((asked) => asked.times);
  useEffect(() => {
    if (focused) offer(field.current);
  }, [field, focused, times]);
  return null;
}

function offer(field: TextInput | null): void {
  if (!isWanted || !field) return;
  isWanted = false;
  // A phone scrolls to a field only as it gains the focus, which a tap on a button doesn't take from it.
  field.blur();
  field.focus();
}
