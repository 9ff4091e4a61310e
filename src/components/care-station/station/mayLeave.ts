import { unsavedOf } from '../intake/stationPatient';
import type { Station } from './station';

const WAYS = {
  clear: { title: 'Clear without saving?', end: 'Clearing the station deletes it.', verb: 'Clear anyway' },
  switch: { title: 'Switch patients without saving?', end: 'The next patient takes its place.', verb: 'Switch anyway' },
  leave: { title: 'Leave without saving?', end: 'Leaving the station deletes it.', verb: 'Leave anyway' },
};

/**
 * Whether the patient who is served may go: whoever has them go may not know what staff have typed, and is asked before
 * that is lost.
 */
export function mayLeave(station: Station, way: keyof typeof WAYS): Promise<boolean> {
  const unsaved = unsavedOf(station.get());
  if (!unsaved.length) return Promise.resolve(true);
  const { title, end, verb } = WAYS[way];
  return new Promise((done) => {
    const answer = (isSure: boolean) => {
      station.set({ question: null });
      done(isSure);
    };
    const text = `Staff have yet to save ${unsaved.join(' and ')}. ${end}`;
    station.set({ question: { title, text, verb, danger: true, answer } });
  });
}
