import { createContext, useContext, useState } from 'react';
import { createStore, useStore, type StoreApi } from 'zustand';

import { getErrorMessage } from '@/core/api/errors';
import type { Loose } from '@/core/base/readers';
import { useAction, type ActionWords } from '@/ui/sending/useAction';

import { openingState, type StationState } from './stationState';

type Work = 'lookup' | 'verify' | 'claim' | 'photo' | 'chat' | 'history' | 'medicine' | 'handoff' | 'send' | 'message';

/**
 * What the care station's two views share. One patient's work passes between them as staff come and go, so it can't live
 * under a `key` as on other screens: it lives in a store, and `act` keeps late answers from the next patient.
 */
export interface Station {
  store: StoreApi<StationState>;
  get: () => StationState;
  set: StoreApi<StationState>['setState'];
  /** Gives a test of whether the patient being served now is still the one. */
  stillServing: () => () => boolean;
  /** Gives a test of whether staff who act now have yet to leave the screen to patients; a patient's own turn doesn't end. */
  stillTheirTurn: () => () => boolean;
  /** `run` for the patient being served: once another is, nothing follows, and only staff are told, with the name. */
  act: <Answer>(work: Work, send: () => Promise<Answer>, words: ActionWords<Answer>) => Promise<boolean>;
  busy: (key: string) => boolean;
}

export function useNewStation(params: Loose): Station {
  const [store] = useState(() => createStore<StationState>()(() => openingState(params)));
  const { run, busy } = useAction();
  const stillServing = () => {
    const { generation } = store.getState();
    return () => store.getState().generation === generation;
  };
  const stillTheirTurn = () => {
    const { mode, turn } = store.getState();
    return () => mode === 'kiosk' || store.getState().turn === turn;
  };
  const act: Station['act'] = (work, send, words) => {
    const isServed = stillServing();
    const isCurrent = () => isServed() && (words.isCurrent?.() ?? true);
    const isTold = () => isCurrent() || store.getState().mode === 'assisted';
    const { generation, session } = store.getState();
    const { ok, word, fail } = words;
    return run(`${generation} ${work}`, send, {
      ...words,
      about: session?.patientName,
      isCurrent,
      ok: (answer) => (isTold() ? (typeof ok === 'function' ? ok(answer) : ok) : null),
      word: (failure) => (isTold() ? (word ? word(failure) : getErrorMessage(failure, fail)) : null),
    });
  };
  return { store, get: store.getState, set: store.setState, stillServing, stillTheirTurn, act, busy };
}

export const StationContext = createContext<Station | null>(null);

export function useStation(): Station {
  const station = useContext(StationContext);
  if (!station) throw new Error('This belongs inside the care station');
  return station;
}

/** One part of the state: typing draws only who reads what is typed. */
export const useStationState = <Part>(pick: (state: StationState) => Part): Part => useStore(useStation().store, pick);

export function useBusy(work: Work): boolean {
  const { busy } = useStation();
  const generation = useStationState((state) => state.generation);
  return busy(`${generation} ${work}`);
}
