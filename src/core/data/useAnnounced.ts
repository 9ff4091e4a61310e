import { useEffect, useState } from 'react';

interface Announcer<State> {
  getState: () => State;
  /** Calls a new listener at once. */
  subscribe: (listener: (state: State) => void) => () => void;
}

/** The state of something that announces it, wherever it is drawn. */
export function useAnnounced<State>(source: Announcer<State>): State {
  const [state, setState] = useState(() => source.getState());
  useEffect(() => source.subscribe(setState), [source]);
  return state;
}
