import { useEffect, useState } from 'react';

/** How long typing must rest before a search. */
const REST_MS = 300;

/** What is searched for while somebody types: the text once it has rested. */
export function useRested<Text>(typed: Text, first: Text = typed, isAutomatic = true): [Text, (text: Text) => void] {
  const [rested, setRested] = useState(first);
  useEffect(() => {
    if (!isAutomatic) return;
    const timer = setTimeout(() => setRested(typed), REST_MS);
    return () => clearTimeout(timer);
  }, [typed, isAutomatic]);
  return [rested, setRested];
}
