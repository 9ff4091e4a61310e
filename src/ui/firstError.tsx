import { type RefObject, useEffect } from 'react';
import type { TextInput } from 'react-native';

import { useInView } from '@/core/data/useInView';

const faulty = new Set<RefObject<TextInput | null>>();

/** Brings the first field with an error into sight, once the errors that were just set are drawn. */
export const showFirstError = (): void => void setTimeout(() => [...faulty][0]?.current?.focus(), 50);

/** Drawn by a field for as long as it has an error. */
export function Faulty({ field }: { field: RefObject<TextInput | null> }) {
  const { focused } = useInView();
  useEffect(() => {
    if (!focused) return;
    faulty.add(field);
    return () => void faulty.delete(field);
  }, [field, focused]);
  return null;
}
