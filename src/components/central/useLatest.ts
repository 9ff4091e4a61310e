import { useEffect, useRef } from 'react';

/** Gives what is on show by then, to an answer that comes after the person has gone on to another tab or filter. */
export function useLatest<Value>(value: Value): () => Value {
  const held = useRef(value);
  useEffect(() => void (held.current = value));
  return () => held.current;
}
