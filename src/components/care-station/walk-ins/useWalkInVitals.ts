import { useState } from 'react';

import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { intakeApi } from '@/core/api/endpoints/intake';

import { hasAllFive, unreadableBedsideVital, walkInVitalsBody, type BedsideTexts } from '../intake/bedsideVitals';

export type WalkInVitals = ReturnType<typeof useWalkInVitals>;

/** A walk-in's vitals and rapid tests as they are typed, beside what the server has of them. */
export function useWalkInVitals(sessionId: string) {
  const [texts, setTexts] = useState<BedsideTexts>({});
  const [tests, setTests] = useState<PointOfCareTest[]>([]);
  const typed = JSON.stringify([texts, tests]);
  const [saved, setSaved] = useState(typed);
  const [areRecorded, setRecorded] = useState(false);

  const save = async () => {
    const fault = unreadableBedsideVital(texts);
    if (fault) throw new Error(fault);
    await intakeApi.walkInVitals(sessionId, walkInVitalsBody(texts, tests));
    setSaved(typed);
    setRecorded(true);
  };
  return {
    texts,
    type: (name: keyof BedsideTexts, text: string) => setTexts((now) => ({ ...now, [name]: text })),
    tests,
    setTests,
    /** Once at least, from this screen. */
    areRecorded,
    problem: () => unreadableBedsideVital(texts) ?? (!hasAllFive(texts) && 'All five vitals are required'),
    save,
    saveUnsaved: async () => {
      if (typed !== saved) await save();
    },
  };
}
