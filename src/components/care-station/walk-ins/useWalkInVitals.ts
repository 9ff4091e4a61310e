import type { TypedVitals } from '@/components/patient-identity/vitals/typedVitals';
import type { PointOfCareTest } from '@/core/api/endpoints/careConnect';
import type { VitalName } from '@/core/rules/clinical/vitalSigns';
import { useKept } from '@/ui/sending/useKept';
import { useMeasured } from '@/ui/sending/useMeasured';

import { vitalsProblem } from '../intake/walkInVitals';

export type WalkInVitals = ReturnType<typeof useWalkInVitals>;

interface Measured {
  texts: TypedVitals;
  tests: PointOfCareTest[];
}

const NOTHING: Measured = { texts: {}, tests: [] };

/** A walk-in's vitals and rapid tests as they are typed, beside what the server has of them. */
export function useWalkInVitals(sessionId: string) {
  const [texts, setTexts] = useMeasured(`vitals of walk-in ${sessionId}`, NOTHING.texts);
  const [tests, setTests] = useKept(`rapid tests of walk-in ${sessionId}`, NOTHING.tests);
  const [saved, setSaved] = useKept<Measured | undefined>(`recorded of walk-in ${sessionId}`, undefined);
  // What was typed and taken out again is no measurement.
  const isMeasured = Object.values(texts).some((text) => text.trim());
  const isUnsaved = isOther(tests, saved?.tests ?? []) || (isMeasured && isOther(texts, saved?.texts));
  return {
    texts,
    type: (name: VitalName, text: string) => setTexts((now) => ({ ...now, [name]: text })),
    tests,
    setTests,
    areRecorded: saved !== undefined,
    areTestsSent: saved?.tests === tests,
    problem: () => vitalsProblem(texts),
    name: 'the latest vitals & rapid tests',
    isUnsaved,
    onSaved: () => setSaved({ texts, tests }),
  };
}

const isOther = (one: unknown, other: unknown) => JSON.stringify(one) !== JSON.stringify(other);
