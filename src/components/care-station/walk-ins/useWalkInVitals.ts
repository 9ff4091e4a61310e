import { useState } from 'react';

import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import { intakeApi } from '@/core/api/endpoints/intake';
import { READINGS_LAST_MS } from '@/core/rules/clinical/takenAt';
import type { VitalName } from '@/core/rules/clinical/vitalSigns';
import { useKept } from '@/ui/sending/useKept';

import { unreadableVital, vitalsProblem, walkInVitalsBody } from '../intake/walkInVitals';

export type WalkInVitals = ReturnType<typeof useWalkInVitals>;

interface Measured {
  texts: TypedVitals;
  tests: PointOfCareTest[];
}

const NOTHING: Measured & { at: number } = { texts: {}, tests: [], at: 0 };

/** A walk-in's vitals and rapid tests as they are typed, beside what the server has of them. */
export function useWalkInVitals(sessionId: string) {
  const [held, setHeld] = useKept(`vitals of walk-in ${sessionId}`, NOTHING);
  const [saved, setSaved] = useKept<Measured | undefined>(`recorded of walk-in ${sessionId}`, undefined);
  const [openedAt] = useState(Date.now);
  const { tests, at } = held;
  const texts = openedAt - at > READINGS_LAST_MS ? NOTHING.texts : held.texts;
  // What was typed and taken out again is no measurement.
  const isMeasured = Object.values(texts).some((text) => text.trim());
  const isUnsaved = isOther(tests, saved?.tests ?? []) || (isMeasured && isOther(texts, saved?.texts));

  const change = (changed: Partial<Measured>) => setHeld((now) => ({ ...now, texts, ...changed, at: Date.now() }));
  const save = async () => {
    const fault = unreadableVital(texts);
    if (fault) throw new Error(fault);
    await intakeApi.walkInVitals(sessionId, walkInVitalsBody(texts, tests));
    setSaved({ texts, tests });
  };
  return {
    texts,
    type: (name: VitalName, text: string) => change({ texts: { ...texts, [name]: text } }),
    tests,
    setTests: (changed: PointOfCareTest[]) => change({ tests: changed }),
    areRecorded: saved !== undefined,
    areTestsSent: saved?.tests === tests,
    problem: () => vitalsProblem(texts),
    save,
    saveUnsaved: async ({ isEmergency }: { isEmergency: boolean }) => {
      if (!isUnsaved) return;
      // One that was taken anew would stand in the place of the five that are recorded.
      const fault = isMeasured && !isEmergency && vitalsProblem(texts);
      if (fault) throw new Error(fault);
      await save();
    },
  };
}

const isOther = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other);
